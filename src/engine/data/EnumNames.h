#pragma once
// The names of an enumeration's values, read from the compiler: no list is written twice.
#include <array>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

// Values outside this range have no name; specialise it for longer enumerations.
template <class E>
struct EnumRange {
    static constexpr int first = -1, last = 62;
};

namespace EnumNames {
template <auto value>
constexpr std::string_view NameOfValue() {
    std::string_view text = __PRETTY_FUNCTION__;
    size_t start = text.find("value = ") + 8;
    size_t end = text.find_first_of(";]", start);
    text = text.substr(start, end - start);
    if (text.empty() || text.front() == '(') return {};  // "(Kind)7": no such value
    size_t colon = text.rfind(':');
    return colon == std::string_view::npos ? text : text.substr(colon + 1);
}
template <class E>
constexpr auto Table() {
    constexpr int first = EnumRange<E>::first, count = EnumRange<E>::last - first + 1;
    return []<int... i>(std::integer_sequence<int, i...>) {
        return std::array<std::string_view, sizeof...(i)>{NameOfValue<static_cast<E>(first + i)>()...};
    }(std::make_integer_sequence<int, count>());
}
template <class E>
inline constexpr auto table = Table<E>();
}  // namespace EnumNames

// Empty for a value without a name.
template <class E>
constexpr std::string_view EnumName(E value) {
    int index = int(value) - EnumRange<E>::first;
    return index >= 0 && index < int(EnumNames::table<E>.size()) ? EnumNames::table<E>[size_t(index)] : std::string_view();
}

template <class E>
constexpr std::optional<E> ParseEnum(std::string_view name) {
    if (name.empty()) return std::nullopt;
    for (size_t i = 0; i < EnumNames::table<E>.size(); ++i)
        if (EnumNames::table<E>[i] == name) return static_cast<E>(int(i) + EnumRange<E>::first);
    return std::nullopt;
}

// All values that have a name, in the order of their numbers.
template <class E>
std::vector<E> EnumValues() {
    std::vector<E> values;
    for (size_t i = 0; i < EnumNames::table<E>.size(); ++i)
        if (!EnumNames::table<E>[i].empty()) values.push_back(static_cast<E>(int(i) + EnumRange<E>::first));
    return values;
}
