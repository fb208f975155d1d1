#pragma once
// Large numbers in words or with a letter: "1.5 million", "1.5 M". Values below 1000 or startShortScale get neither: "1,500". parseDouble()
// and parseFloat() round down to `precision` decimals, negative numbers away from zero; parseInt() and parseLong() show no decimals. For
// the game's own amounts, see core/StringUtils.h.
#include <cstdint>
#include <string>

namespace ShortScaleString {
std::string parseDouble(double value, int precision, double startShortScale, bool useSymbol);
std::string parseFloat(float value, int precision, float startShortScale, bool useSymbol);
std::string parseInt(int value, int precision, int startShortScale, bool useSymbol);
std::string parseLong(int64_t value, int precision, int64_t startShortScale, bool useSymbol);
}  // namespace ShortScaleString
