#pragma once
// Records in enciphered files of their own, apart from the store. The key is the setting files.APP_SECRET.
#include <string>

#include "engine/data/JsonFields.h"

namespace IOHelper {
// Replaces the file in one step. All of these throw std::runtime_error when the file can't be written, read, deciphered or
// understood.
template <class T>
void SetData(const std::string& fileName, const T& record);
template <class T>
T GetData(const std::string& fileName);
std::string md5file(const std::string& file);

void Write(const std::string& fileName, const std::string& text);
std::string Read(const std::string& fileName);
}  // namespace IOHelper

template <class T>
void IOHelper::SetData(const std::string& fileName, const T& record) {
    Write(fileName, JsonFields::Write(record));
}
template <class T>
T IOHelper::GetData(const std::string& fileName) {
    T record;
    std::string error;
    if (!JsonFields::Read(record, Read(fileName), error)) throw std::runtime_error(fileName + " can't be understood: " + error);
    return record;
}
