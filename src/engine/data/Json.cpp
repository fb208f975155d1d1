#include "engine/data/Json.h"

#include <nlohmann/json.hpp>

namespace {
constexpr size_t MaxDepth = 100;
using Document = nlohmann::ordered_json;

const Json Null;

// Builds the value while the text is read, without recursion, so that deeply nested text can't overflow the stack.
class Builder : public nlohmann::json_sax<Document> {
public:
    Json result;
    std::string error;

    bool null() override { return Put({}); }
    bool boolean(bool value) override { return Put(value); }
    bool number_integer(int64_t value) override { return Put(value); }
    bool number_unsigned(uint64_t value) override {
        return value > uint64_t(INT64_MAX) ? Put(double(value)) : Put(value);
    }
    bool number_float(double value, const std::string&) override { return Put(value); }
    bool string(std::string& value) override { return Put(std::move(value)); }
    bool binary(Document::binary_t&) override { return false; }
    bool key(std::string& value) override {
        _open.back().key = std::move(value);
        return true;
    }
    bool start_object(size_t) override { return Open(Json::Object()); }
    bool start_array(size_t) override { return Open(Json::List()); }
    bool end_object() override { return Close(); }
    bool end_array() override { return Close(); }
    bool parse_error(size_t, const std::string&, const nlohmann::detail::exception& e) override {
        error = e.what();
        return false;
    }

private:
    struct Part {
        Json value;
        std::string key;
    };

    bool Open(Json value) {
        if (_open.size() == MaxDepth) {
            error = fmt::format("nested more than {} deep", MaxDepth);
            return false;
        }
        _open.push_back({std::move(value), {}});
        return true;
    }
    bool Close() {
        Json value = std::move(_open.back().value);
        _open.pop_back();
        return Put(std::move(value));
    }
    bool Put(Json value) {
        if (_open.empty())
            result = std::move(value);
        else if (_open.back().value.Type() == Json::Kind::List)
            _open.back().value.Add(std::move(value));
        else
            _open.back().value.Set(_open.back().key, std::move(value));
        return true;
    }

    std::vector<Part> _open;
};

Document ToDocument(const Json& json) {
    switch (json.Type()) {
        case Json::Kind::Null: return nullptr;
        case Json::Kind::Bool: return json.AsBool();
        case Json::Kind::Int:
        case Json::Kind::Long: return json.AsLong();
        case Json::Kind::Double: return json.AsDouble();
        case Json::Kind::Text: return json.AsText();
        case Json::Kind::List: {
            Document list = Document::array();
            for (const Json& item : json.Items()) list.push_back(ToDocument(item));
            return list;
        }
        case Json::Kind::Object: break;
    }
    Document object = Document::object();
    auto& members = object.get_ref<Document::object_t&>();
    members.reserve(json.Members().size());
    for (const auto& [key, value] : json.Members()) members.Container::emplace_back(key, ToDocument(value));
    return object;
}
}  // namespace

Json::Json() = default;
Json::Json(bool value) : _value(value) {}
Json::Json(double value) : _value(value) {}
Json::Json(std::string value) : _value(std::move(value)) {}
Json::Json(int64_t value, int) {
    if (value == int(value))
        _value = int(value);
    else
        _value = value;
}
Json::Json(const Json&) = default;
Json::Json(Json&&) noexcept = default;
Json& Json::operator=(const Json&) = default;
Json& Json::operator=(Json&&) noexcept = default;
Json::~Json() = default;

Json Json::List() {
    Json list;
    list._value = std::vector<Json>();
    return list;
}

Json Json::Object() {
    Json object;
    object._value = std::vector<Member>();
    return object;
}

std::optional<Json> Json::Parse(std::string_view text, std::string* error) {
    Builder builder;
    if (Document::sax_parse(text, &builder)) return std::move(builder.result);
    if (error) *error = builder.error;
    return {};
}

std::string Json::ToText(int indent) const {
    // Replace invalid UTF-8 in texts instead of throwing an exception.
    return ToDocument(*this).dump(indent, ' ', false, Document::error_handler_t::replace);
}

bool Json::AsBool(bool fallback) const {
    auto* value = std::get_if<bool>(&_value);
    return value ? *value : fallback;
}

int Json::AsInt(int fallback) const {
    int64_t value = AsLong(fallback);
    return value == int(value) ? int(value) : fallback;
}

int64_t Json::AsLong(int64_t fallback) const {
    if (auto* value = std::get_if<int>(&_value)) return *value;
    if (auto* value = std::get_if<int64_t>(&_value)) return *value;
    auto* value = std::get_if<double>(&_value);
    return value && std::abs(*value) < 9.2e18 ? int64_t(*value) : fallback;
}

double Json::AsDouble(double fallback) const {
    if (auto* value = std::get_if<int>(&_value)) return *value;
    if (auto* value = std::get_if<int64_t>(&_value)) return double(*value);
    auto* value = std::get_if<double>(&_value);
    return value ? *value : fallback;
}

std::string Json::AsText(std::string_view fallback) const {
    auto* value = std::get_if<std::string>(&_value);
    return value ? *value : std::string(fallback);
}

size_t Json::Size() const { return Items().size() + Members().size(); }

const Json& Json::operator[](size_t index) const { return index < Items().size() ? Items()[index] : Null; }

const Json& Json::operator[](std::string_view key) const {
    for (const Member& member : Members())
        if (member.Key == key) return member.Value;
    return Null;
}

bool Json::Has(std::string_view key) const { return &(*this)[key] != &Null; }

const std::vector<Json>& Json::Items() const {
    static const std::vector<Json> None;
    auto* list = std::get_if<std::vector<Json>>(&_value);
    return list ? *list : None;
}

const std::vector<Json::Member>& Json::Members() const {
    static const std::vector<Member> None;
    auto* members = std::get_if<std::vector<Member>>(&_value);
    return members ? *members : None;
}

Json& Json::Add(Json value) {
    if (Type() != Kind::List) *this = List();
    std::get<std::vector<Json>>(_value).push_back(std::move(value));
    return *this;
}

Json& Json::Set(std::string_view key, Json value) {
    if (Type() != Kind::Object) *this = Object();
    auto& members = std::get<std::vector<Member>>(_value);
    auto found = std::find_if(members.begin(), members.end(), [&](const Member& m) { return m.Key == key; });
    if (found != members.end())
        found->Value = std::move(value);
    else
        members.push_back({std::string(key), std::move(value)});
    return *this;
}

void Json::Remove(std::string_view key) {
    if (auto* members = std::get_if<std::vector<Member>>(&_value))
        std::erase_if(*members, [&](const Member& m) { return m.Key == key; });
}

bool operator==(const Json& a, const Json& b) { return a._value == b._value; }
