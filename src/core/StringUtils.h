#pragma once
// Amounts as the player sees them: three digits at most, perhaps one decimal, and K, M, B, T, Q, Aa, Ab ...
#include "engine/numbers/BigInteger.h"

namespace CFramework::StringUtils {
std::string GetNumStr(const BigInteger& num);
template <std::integral T>
std::string GetNumStr(T num) {
    return GetNumStr(BigInteger(num));
}
std::string GetNumStr(float num);  // rounded to a whole number first
// The letters behind a number that was divided by 1000 that many times and once more.
std::string GetSuffix(int scaleSymbolIndex);
}  // namespace CFramework::StringUtils
namespace StringUtils = CFramework::StringUtils;
