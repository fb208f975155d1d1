#pragma once
// The names of an enumeration's values, read from the compiler: no list is written twice.
#include <array>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

// Values outside these spans have no name; specialise it for longer enumerations, and for those with gaps.
struct EnumSpan {
    int first, last;
};
template <class E>
struct EnumRange {
    static constexpr EnumSpan spans[] = {{-1, 62}};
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
constexpr int Count() {
    int count = 0;
    for (EnumSpan span : EnumRange<E>::spans) count += span.last - span.first + 1;
    return count;
}
// The places of all values in one row, span after span.
template <class E>
constexpr int ValueAt(int place) {
    for (EnumSpan span : EnumRange<E>::spans) {
        if (place <= span.last - span.first) return span.first + place;
        place -= span.last - span.first + 1;
    }
    return 0;
}
template <class E>
constexpr int PlaceOf(int value) {
    int place = 0;
    for (EnumSpan span : EnumRange<E>::spans) {
        if (value >= span.first && value <= span.last) return place + value - span.first;
        place += span.last - span.first + 1;
    }
    return -1;
}
template <class E>
constexpr auto Table() {
    return []<int... i>(std::integer_sequence<int, i...>) {
        return std::array<std::string_view, sizeof...(i)>{NameOfValue<static_cast<E>(ValueAt<E>(i))>()...};
    }(std::make_integer_sequence<int, Count<E>()>());
}
template <class E>
inline constexpr auto table = Table<E>();
}  // namespace EnumNames

// Empty for a value without a name.
template <class E>
constexpr std::string_view EnumName(E value) {
    int place = EnumNames::PlaceOf<E>(int(value));
    return place < 0 ? std::string_view() : EnumNames::table<E>[size_t(place)];
}

template <class E>
constexpr std::optional<E> ParseEnum(std::string_view name) {
    if (name.empty()) return std::nullopt;
    for (size_t i = 0; i < EnumNames::table<E>.size(); ++i)
        if (EnumNames::table<E>[i] == name) return static_cast<E>(EnumNames::ValueAt<E>(int(i)));
    return std::nullopt;
}

// All values that have a name, in the order of their numbers.
template <class E>
std::vector<E> EnumValues() {
    std::vector<E> values;
    for (size_t i = 0; i < EnumNames::table<E>.size(); ++i)
        if (!EnumNames::table<E>[i].empty()) values.push_back(static_cast<E>(EnumNames::ValueAt<E>(int(i))));
    return values;
}
