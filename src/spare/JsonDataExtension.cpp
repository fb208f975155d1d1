#include "spare/JsonDataExtension.h"

namespace {
const Json& Member(const Json& object, std::string_view key, Json::Kind kind) {
    static const Json None;
    const Json& value = object[key];
    return value.Type() == kind ? value : None;
}
}  // namespace

bool JsonDataExtension::GetBool(const Json& jsonData, std::string_view key, bool defaultValue) {
    return Member(jsonData, key, Json::Kind::Bool).AsBool(defaultValue);
}
int JsonDataExtension::GetInt(const Json& jsonData, std::string_view key, int defaultValue) {
    return Member(jsonData, key, Json::Kind::Int).AsInt(defaultValue);
}
int64_t JsonDataExtension::GetLong(const Json& jsonData, std::string_view key, int64_t defaultValue) {
    return Member(jsonData, key, Json::Kind::Long).AsLong(defaultValue);
}
double JsonDataExtension::GetDouble(const Json& jsonData, std::string_view key, double defaultValue) {
    return Member(jsonData, key, Json::Kind::Double).AsDouble(defaultValue);
}
float JsonDataExtension::GetFloat(const Json& jsonData, std::string_view key, float defaultValue) {
    return float(GetDouble(jsonData, key, defaultValue));
}
std::string JsonDataExtension::GetString(const Json& jsonData, std::string_view key, std::string_view defaultValue) {
    return Member(jsonData, key, Json::Kind::Text).AsText(defaultValue);
}
Json JsonDataExtension::GetJsonArray(const Json& jsonData, std::string_view key, const Json& defaultValue) {
    const Json& value = Member(jsonData, key, Json::Kind::List);
    return value.IsNull() ? defaultValue : value;
}
Json JsonDataExtension::GetJsonData(const Json& jsonData, std::string_view key, const Json& defaultValue) {
    const Json& value = Member(jsonData, key, Json::Kind::Object);
    return value.IsNull() ? defaultValue : value;
}
bool JsonDataExtension::ContainsArrayItem(const Json& jsonData, std::string_view item) {
    const auto& items = jsonData.Items();
    return std::find(items.begin(), items.end(), Json(item)) != items.end();
}
