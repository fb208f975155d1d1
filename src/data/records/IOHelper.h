#pragma once
// Records in files of their own, apart from the store: enciphered ones, whose key is the setting files.APP_SECRET, and plain ones that
// anybody can read.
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

// ---- plain
template <class T>
void WriteToPath(const std::string& fileName, const T& object);  // as JSON. A failure is only logged
std::string ReadFromPath(const std::string& fileName);           // these two throw as those above do
template <class T>
T GetDataFromByte(std::string_view data, const std::string& what = "the record");
// The folder too; a file that is there stays as it is.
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
    if (!JsonFields::Read(record, data, error)) throw std::runtime_error(what + " can't be understood: " + error);
    return record;
}
