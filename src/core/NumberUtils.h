#pragma once
// Where money meets factors. A factor reaches an amount in fixed point with four decimals, truncated; whatever is
// below 1 counts as 1, so that a positive amount times a positive factor never vanishes. Nothing here throws.
#include "engine/numbers/BigInteger.h"

namespace NumberUtils {
inline constinit const BigInteger BigZero = 0;
inline constinit const BigInteger BigOne = 1;
inline constinit const BigInteger BigThousand = 1000;
inline constinit const BigInteger BigTenThousand = 10000;
constexpr float EpsilonFloat = 1e-6f;
constexpr double EpsilonDouble = 1e-11;

// number * multiValue. An invalid factor counts as 1; a factor above 10000 loses its fraction.
BigInteger MultiFloat(const BigInteger& number, float multiValue);
// num * n^pow, for prices that grow by level.
BigInteger MultiPowBigInt(const BigInteger& num, float n, int pow);
// n^x as a whole number.
BigInteger PowBigInt(float n, int x);

// Operands below 1 count as 1 in these two; a quotient is never below 1.
BigInteger Multiply(const BigInteger& f1, const BigInteger& f2);
BigInteger Divide(const BigInteger& f1, const BigInteger& f2);
float DivideToFloat(const BigInteger& d1, const BigInteger& d2);
// f1 / f2 from 0 to 1 for progress bars, exact enough to see.
float Quotient(const BigInteger& f1, const BigInteger& f2);

inline BigInteger Add(const BigInteger& f1, const BigInteger& f2) { return f1 + f2; }
inline BigInteger Subtract(const BigInteger& f1, const BigInteger& f2) { return f1 - f2; }
inline BigInteger Remainder(const BigInteger& f1, const BigInteger& f2) { return f1 % f2; }
// -1, 0 or 1. The scene names the caller.
inline int SafeCompareTo(const BigInteger& f1, const BigInteger& f2, std::string_view /*scene*/) { return (f1 - f2).Sign(); }

// Amounts as records and tables keep them: an empty text is 0, an unreadable one 1, a negative amount is written as "0".
BigInteger ParseBigInteger(std::string_view value);
std::string ToInvariantString(const BigInteger& value);
// With a format such as "F1", or plain when it is empty.
std::string ToInvariantString(float value, std::string_view decimalString);
float ParseFloat(std::string_view value);  // 1 when it can't be read

bool Equal(float f1, float f2);
bool Equal(double d1, double d2);

// What a market upgrade is worth at a level, to one decimal.
float MarketProcessA(float index, float upgrade, int lv);
float MarketProcessB(float index, float upgrade, int lv);
float MarketProcessC(float index, float upgrade, int lv);
}  // namespace NumberUtils
