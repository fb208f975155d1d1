#pragma once
// Records in the standard protocol-buffers wire format, by their field lists: a field's number is its place in the list.
// Unknown numbers are skipped, what is absent keeps its value, number lists come packed or one by one.
#include <string>
#include <string_view>

#include "engine/data/Fields.h"

namespace Wire {
std::string Write(const FieldTable& table, const void* record);
// False when the bytes end too early or make no sense; the record then holds what came before.
bool Read(const FieldTable& table, void* record, std::string_view bytes);

template <class T>
std::string Write(const T& record) {
    return Write(Fields::Of<T>(), &record);
}
template <class T>
bool Read(T& record, std::string_view bytes) {
    return Read(Fields::Of<T>(), &record, bytes);
}
}  // namespace Wire
