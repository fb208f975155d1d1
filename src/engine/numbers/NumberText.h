#pragma once
// Numbers as texts and back, always as written in American English, whatever the device's language. Also the
// conversions from floats to whole numbers, which differ in how they round and never leave the target's range.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace NumberText {
// Plain text: 7 significant digits for a float (0.15f * 100 is "15"), 15 for a double; very large and very small
// values with an exponent ("1.5E+10").
std::string ToText(float value);
std::string ToText(double value);

// By format: "F1" one decimal, "N0" with commas between thousands, "G2" two significant digits, or a mask such as
// "00", "0.00", "0.#", "#,##0" or "00:00". Halves round away from zero, as the player reads the number: 0.35f is
// "0.4" with one decimal. An empty format gives the plain text.
std::string Format(float value, std::string_view format);
std::string Format(double value, std::string_view format);
std::string Format(int64_t value, std::string_view format);
inline std::string Format(int value, std::string_view format) { return Format(int64_t(value), format); }

// White space around the number and a sign are accepted, floats also with a decimal point and an exponent.
// Nothing for any other text and for values out of range.
std::optional<int> ParseInt(std::string_view text);
std::optional<int64_t> ParseLong(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

// To the nearest whole number, halves to the even one.
int RoundToInt(double value);
double Round(double value, int decimals);
int FloorToInt(double value);
int CeilToInt(double value);
// Truncated. Values beyond the target's range become its limit, not-a-number becomes 0; so do all of these.
int ToInt(double value);
int64_t ToLong(double value);
}  // namespace NumberText
