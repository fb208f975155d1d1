#pragma once
// Saves records in files of their own, encrypted with the setting files.APP_SECRET or as plain text. At present, the game doesn't use these
// functions.
#include <string>

#include "engine/data/JsonFields.h"

namespace IOHelper {
// Writing replaces the file in one step. All these functions throw std::runtime_error when the file can't be written, read, decrypted or parsed.
template <class T>
void SetData(const std::string& fileName, const T& record);
template <class T>
T GetData(const std::string& fileName);
std::string md5file(const std::string& file);

void Write(const std::string& fileName, const std::string& text);
std::string Read(const std::string& fileName);

// ---- plain files
template <class T>
void WriteToPath(const std::string& fileName, const T& object);  // writes JSON; a failure is only logged
std::string ReadFromPath(const std::string& fileName);           // this function and the next throw std::runtime_error on failure
template <class T>
T GetDataFromByte(std::string_view data, const std::string& what = "the record");
// Creates missing folders, too. An existing file is kept.
void CreateAssetBundle(const std::string& fileName, std::string_view data);

void WriteText(const std::string& fileName, const std::string& text);
}  // namespace IOHelper

template <class T>
void IOHelper::SetData(const std::string& fileName, const T& record) {
    Write(fileName, JsonFields::Write(record));
}
template <class T>
T IOHelper::GetData(const std::string& fileName) {
    return GetDataFromByte<T>(Read(fileName), fileName);
}
template <class T>
void IOHelper::WriteToPath(const std::string& fileName, const T& object) {
    WriteText(fileName, JsonFields::Write(object));
}
template <class T>
T IOHelper::GetDataFromByte(std::string_view data, const std::string& what) {
    T record;
    std::string error;
    if (!JsonFields::Read(record, data, error)) throw std::runtime_error(what + " can't be parsed: " + error);
    return record;
}
