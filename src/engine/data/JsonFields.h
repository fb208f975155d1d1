#pragma once
// Records as JSON objects, by their field lists: a member for each field, under its name and in its order.
// No whole document is built on the way, so a record of 100 kB takes well below a millisecond.
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Fields.h"

namespace JsonFields {
std::string Write(const FieldTable& table, const void* record);

// Members that the text lacks or that are null leave their field alone. So does, with a line in the log, the number of a kind
// that this version doesn't know. Unknown members are skipped. False, with the reason, when the text is no such object: it is
// cut, a value is of another kind, or a number doesn't fit. The record then holds what came before. `given` tells for each
// field whether the text had a value.
bool Read(const FieldTable& table, void* record, std::string_view text, std::string& error, std::vector<bool>* given = nullptr);

template <class T>
std::string Write(const T& record) {
    return Write(Fields::Of<T>(), &record);
}
template <class T>
bool Read(T& record, std::string_view text, std::string& error) {
    return Read(Fields::Of<T>(), &record, text, error);
}
}  // namespace JsonFields
