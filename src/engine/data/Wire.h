#pragma once
// Reads and writes records in the standard protocol-buffers wire format by their field lists: a field's number is its position in the list, counted
// from 1. When reading, fields with unknown numbers are skipped, absent fields keep their value, and lists of numbers may be packed or unpacked.
#include <string>
#include <string_view>

#include "engine/data/Fields.h"

namespace Wire {
std::string Write(const FieldTable& table, const void* record);
// False when the bytes end within a field or are malformed; the record is then only partly read.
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
