#include "core/NumberUtils.h"

#include "core/DebugMode.h"
#include "engine/numbers/NumberText.h"

namespace {
constexpr int DivideKeepCount = 3;  // leading digits that make a visible difference in a progress bar

const BigInteger& AtLeastOne(const BigInteger& value) { return value > 0 ? value : NumberUtils::BigOne; }
}  // namespace

BigInteger NumberUtils::Multiply(const BigInteger& f1, const BigInteger& f2) { return AtLeastOne(f1) * AtLeastOne(f2); }

BigInteger NumberUtils::Divide(const BigInteger& f1, const BigInteger& f2) {
    const BigInteger &left = AtLeastOne(f1), &right = AtLeastOne(f2);
    return left > right ? left / right : BigOne;
}

BigInteger NumberUtils::MultiFloat(const BigInteger& number, float multiValue) {
    if (number <= 0 || std::abs(multiValue) < EpsilonFloat) return 0;
    if (std::abs(multiValue - 1) < EpsilonFloat) return number;

    BigInteger factor = BigTenThousand;
    if (std::isfinite(multiValue) && multiValue > 0)
        factor = multiValue > 10000 ? Multiply(BigInteger(multiValue), BigTenThousand) : BigInteger(multiValue * 10000.0f);
    BigInteger result = BigInteger::MultiplyAndDivide(number, AtLeastOne(factor), 10000);
    if (result < 1) result = 1;
    return result;
}

BigInteger NumberUtils::MultiPowBigInt(const BigInteger& num, float n, int pow) {
    if (num <= 1) return 1;
    if (pow < 1 || !(n > 0) || std::isinf(n)) return num;
    float factor = std::pow(n, float(pow));
    if (std::isinf(factor)) return Multiply(num, PowBigInt(n, pow));
    if (factor <= 10000) return MultiFloat(num, factor);
    return Multiply(num, BigInteger(factor));
}

BigInteger NumberUtils::PowBigInt(float n, int x) {
    constexpr int Highest = 10000;  // highest exponent, above every level; keeps damaged records from blocking the game
    if (!std::isfinite(n)) return 1;
    x = std::min(x, Highest);
    float power = std::pow(n, float(x));
    if (std::isfinite(power)) return BigInteger(power);
    // The power is too large for a float. Split the exponent into a part that fits and the rest, and multiply the two powers. When not even
    // n^10 fits, n is so large that its fraction doesn't matter.
    if (std::isinf(std::pow(n, 10.0f))) return BigInteger::Pow(BigInteger(n), unsigned(x));
    int rest = 10;
    while (std::isinf(std::pow(n, float(x - rest)))) rest += 10;
    return BigInteger(std::pow(n, float(x - rest))) * PowBigInt(n, rest);
}

float NumberUtils::DivideToFloat(const BigInteger& d1, const BigInteger& d2) {
    float quotient = Divide(Multiply(d1, BigTenThousand), d2).ToFloat();
    if (quotient < std::numeric_limits<float>::max()) return quotient / 10000;
    DebugLog("result float too large!");
    return 1;
}

float NumberUtils::Quotient(const BigInteger& f1, const BigInteger& f2) {
    if (f1 >= f2) return 1;
    if (f1 <= 0) return 0;
    std::string left = f1.ToString(), right = f2.ToString();
    if (right.size() - left.size() > DivideKeepCount) return 0.01f;
    size_t dropped = left.size() > DivideKeepCount ? left.size() - DivideKeepCount : 0;
    left.resize(left.size() - dropped);
    right.resize(right.size() - dropped);
    return DivideToFloat(ParseBigInteger(left), ParseBigInteger(right));
}

BigInteger NumberUtils::ParseBigInteger(std::string_view value) {
    if (value.empty()) return 0;
    return BigInteger::Parse(value).value_or(1);
}

std::string NumberUtils::ToInvariantString(const BigInteger& value) { return value < 0 ? "0" : value.ToString(); }

std::string NumberUtils::ToInvariantString(float value, std::string_view decimalString) {
    return NumberText::Format(value, decimalString);
}

float NumberUtils::ParseFloat(std::string_view value) {
    if (value.empty()) return 1;
    auto number = NumberText::ParseFloat(value);
    if (!number) DebugLog("Parse String To Float Error!!!");
    return number.value_or(1.0f);
}

bool NumberUtils::Equal(float f1, float f2) { return std::abs(f1 - f2) < EpsilonFloat; }
bool NumberUtils::Equal(double d1, double d2) { return std::abs(d1 - d2) < EpsilonDouble; }

float NumberUtils::MarketProcessA(float index, float upgrade, int lv) {
    return float(NumberText::Round(index + float(lv) * upgrade, 1));
}
float NumberUtils::MarketProcessB(float index, float upgrade, int lv) { return MarketProcessA(index, upgrade, lv); }
float NumberUtils::MarketProcessC(float index, float upgrade, int lv) {
    return float(NumberText::Round(index - float(lv) * upgrade, 1));
}
