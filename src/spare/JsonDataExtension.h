#pragma once
// Reads the members of a JSON object by their exact type, without conversions: 5 isn't a double, and a whole number that fits into 32 bits
// isn't a long. A missing member, or one of another type, gives the default.
#include "engine/data/Json.h"

namespace JsonDataExtension {
bool GetBool(const Json& jsonData, std::string_view key, bool defaultValue);
int GetInt(const Json& jsonData, std::string_view key, int defaultValue);
int64_t GetLong(const Json& jsonData, std::string_view key, int64_t defaultValue);
double GetDouble(const Json& jsonData, std::string_view key, double defaultValue);
float GetFloat(const Json& jsonData, std::string_view key, float defaultValue);
std::string GetString(const Json& jsonData, std::string_view key, std::string_view defaultValue);
Json GetJsonArray(const Json& jsonData, std::string_view key, const Json& defaultValue);
Json GetJsonData(const Json& jsonData, std::string_view key, const Json& defaultValue);
bool ContainsArrayItem(const Json& jsonData, std::string_view item);  // whether it is a list that contains this text
}  // namespace JsonDataExtension
