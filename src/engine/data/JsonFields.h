#pragma once
// Reads and writes records as JSON objects by their field lists: each field is a member with the field's name. Members are written in the
// order of the list, and read in any order. No document is built in between.
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Fields.h"

namespace JsonFields {
std::string Write(const FieldTable& table, const void* record);

// Missing and null members leave their field as it is. So does a number that has no name in its enumeration, which is logged. Unknown
// members are skipped. Returns false with the reason in `error` when the text is malformed or nested too deep, when its lists need too much
// memory, or when a value doesn't fit its field; the record then holds what was read up to that point. `given` receives, for each field,
// whether the text has a value for it.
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
