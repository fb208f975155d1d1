#pragma once
// Converts numbers to texts and back, always as in American English, whatever the device's language. Also converts floats to whole numbers;
// these functions differ in how they round.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace NumberText {
// Plain text with up to 7 significant digits for a float (0.15f * 100 gives "15") and 15 for a double. Very large and very small values
// have an exponent ("1.5E+10").
std::string ToText(float value);
std::string ToText(double value);

// By format: "F1" one decimal, "N0" commas between thousands, "G2" two significant digits, or a mask such as "00", "0.00", "0.#", "#,##0"
// or "00:00". Halves round away from zero. What looks like a half counts as one: 0.35f is slightly less than 0.35, but gives "0.4" with one
// decimal. An empty format gives the plain text.
std::string Format(float value, std::string_view format);
std::string Format(double value, std::string_view format);
std::string Format(int64_t value, std::string_view format);
inline std::string Format(int value, std::string_view format) { return Format(int64_t(value), format); }

// Accept a sign, and white space around the number; for floats also a decimal point and an exponent. Return nothing for any other text, and
// for values out of range.
std::optional<int> ParseInt(std::string_view text);
std::optional<int64_t> ParseLong(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

// Round() and RoundToInt() round halves to the even neighbour.
int RoundToInt(double value);
double Round(double value, int decimals);
int FloorToInt(double value);
int CeilToInt(double value);
// Cuts off the fraction. In all conversions to whole numbers, a value out of the target's range becomes its limit, and not-a-number becomes 0.
int ToInt(double value);
int64_t ToLong(double value);
}  // namespace NumberText
