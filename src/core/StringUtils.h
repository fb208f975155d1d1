#pragma once
// Amounts as players see them: at most three digits, sometimes one decimal, and the suffix K, M, B, T, Q, Aa, Ab ...
#include "engine/numbers/BigInteger.h"

namespace CFramework::StringUtils {
std::string GetNumStr(const BigInteger& num);
template <std::integral T>
std::string GetNumStr(T num) {
    return GetNumStr(BigInteger(num));
}
std::string GetNumStr(float num);  // rounded to a whole number first
// The suffix of a number that was divided by 1000 `scaleSymbolIndex` + 1 times: 0 gives "K".
std::string GetSuffix(int scaleSymbolIndex);
}  // namespace CFramework::StringUtils
namespace StringUtils = CFramework::StringUtils;
