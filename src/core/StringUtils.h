#pragma once
// Amounts as players see them, such as "950", "2K" or "123.4M". The suffixes are K, M, B, T, Q, Aa, Ab ...
#include "engine/numbers/BigInteger.h"

namespace CFramework::StringUtils {
std::string GetNumStr(const BigInteger& num);
template <std::integral T>
std::string GetNumStr(T num) {
    return GetNumStr(BigInteger(num));
}
std::string GetNumStr(float num);  // rounded to a whole number first
// The suffix for 1000 to the power of scaleSymbolIndex + 1: "K" for 0, "M" for 1.
std::string GetSuffix(int scaleSymbolIndex);
}  // namespace CFramework::StringUtils
namespace StringUtils = CFramework::StringUtils;
