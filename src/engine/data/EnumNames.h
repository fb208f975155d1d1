#pragma once
// The names of an enumeration's values, read from the compiler, so that nobody has to write them twice.
#include <array>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

// Values outside this range have no name; specialise EnumRange for longer enumerations.
template <class E>
struct EnumRange {
    static constexpr int first = -1, last = 62;
};

namespace EnumNames {
// Lists all values in one text, because a function for each value takes long to compile: "... values = {(Fish)-1, Fish::Cod}; ...". The
// compiler that editors use writes "... values = <(Fish)-1, Fish::Cod>]".
template <auto... values>
constexpr std::string_view Written() {
    return __PRETTY_FUNCTION__;
}
template <class E, int first, int count>
constexpr auto Table() {
    std::string_view text = []<int... i>(std::integer_sequence<int, i...>) {
        return Written<static_cast<E>(first + i)...>();
    }(std::make_integer_sequence<int, count>());
    text.remove_prefix(text.find("values = ") + 9);
    const char last = text[0] == '<' ? '>' : '}';  // closes the list; after '{', names can contain '>', as in "<unnamed>::"
    text.remove_prefix(1);
    std::array<std::string_view, count> names;
    for (std::string_view& name : names) {
        size_t start = 0, end = 0;
        bool named = true;  // false for "(Fish)7", which isn't a value's name
        for (; text[end] != ',' && text[end] != last; ++end) {
            if (text[end] == ')') named = false;
            if (text[end] == ':') {
                start = end + 1;
                named = true;
            }
        }
        if (named) name = text.substr(start, end - start);
        text.remove_prefix(end + 2);
    }
    return names;
}
template <class E>
inline constexpr auto table = Table<E, EnumRange<E>::first, EnumRange<E>::last - EnumRange<E>::first + 1>();
}  // namespace EnumNames

// The value's name; empty if it has none.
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

// All values that have a name, in ascending order.
template <class E>
std::vector<E> EnumValues() {
    std::vector<E> values;
    for (size_t i = 0; i < EnumNames::table<E>.size(); ++i)
        if (!EnumNames::table<E>[i].empty()) values.push_back(static_cast<E>(int(i) + EnumRange<E>::first));
    return values;
}
