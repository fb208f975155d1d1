#pragma once
// Fills in a pattern, even one that is only known at run time, such as a translated text:
//
//   FillText("{0} +{1:F1}%", name, 2.5f)   "Speed +2.5%"
//
// Numbers have the formats of NumberText; texts and BigIntegers ignore a format. A placeholder without a value stays as it is written, so
// that a broken translation is visible and harmless. {{ and }} give braces.
#include <concepts>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/numbers/BigInteger.h"

class TextValue {
public:
    TextValue(std::string_view text) : _value(std::string(text)) {}
    TextValue(const char* text) : _value(std::string(text)) {}
    TextValue(std::string text) : _value(std::move(text)) {}
    TextValue(const BigInteger& value) : _value(value.ToString()) {}
    template <std::integral T>
    TextValue(T value) : _value(int64_t(value)) {}
    TextValue(float value) : _value(value) {}
    TextValue(double value) : _value(value) {}
    std::string ToText(std::string_view format) const;

private:
    std::variant<std::string, int64_t, float, double> _value;
};

std::string FillTextList(std::string_view pattern, const std::vector<TextValue>& values);

template <class... V>
std::string FillText(std::string_view pattern, const V&... values) {
    return FillTextList(pattern, {TextValue(values)...});
}
