/*
 * Tests arithmetic on amounts of money, prices that grow by level, and the way amounts are read,
 * written and shortened. Amounts are large integers while factors are floats, so many cases probe
 * where a fraction is rounded, cut or lost. Others pin down the limits that keep results usable,
 * such as a smallest price of 1 or a progress between 0 and 1.
 */
#include "core/NumberUtils.h"

#include <gtest/gtest.h>

#include "core/StringUtils.h"
#include "engine/Context.h"

using namespace NumberUtils;

TEST(NumberUtils, MultipliesMoneyWithFourDecimals) {
    // The factor is rounded to four decimals and the product is cut: 12345 * 1.5 = 18517.5 gives
    // 18517. As a float, 1.15 is slightly too small, so cutting the factor instead would turn 115
    // into 114. Above 10000 the factor loses its fraction, which makes 3 * 20000.7 come to 60000.
    struct { int64_t number; float factor; int64_t result; } cases[] = {
        {12345, 1.5f, 18517}, {1000, 0.175f, 175}, {100, 1.15f, 115}, {7, 0.3333f, 2}, {3, 20000.7f, 60000}, {500, 1, 500},
        {1, 0.5f, 1}, {100, 0.00005f, 1},                                 // a small factor still gives at least 1
        {0, 2, 0}, {-5, 2, 0}, {500, 0, 0},
        {5, -2, 5}, {5, NAN, 5}, {5, INFINITY, 5}};                       // an invalid factor counts as 1
    for (const auto& c : cases) EXPECT_EQ(MultiFloat(c.number, c.factor), c.result) << c.number << " * " << c.factor;
    // The exact product ends in 17.5. A detour through double would lose these last digits.
    EXPECT_EQ(MultiFloat(BigInteger::Pow(10, 60) + 7, 2.5f).ToString(), "25" + std::string(57, '0') + "17");
}

TEST(NumberUtils, MultiplyAndDivideCountOperandsBelowOneAsOne) {
    EXPECT_EQ(Multiply(0, 7), 7);
    EXPECT_EQ(Divide(5, 10), 1);
    EXPECT_EQ(Divide(10, 0), 10);
    // -3 counts as 1, and 1 / 2 is raised from 0 to 1.
    EXPECT_EQ(Divide(-3, 2), 1);
    EXPECT_EQ(Divide(29, 10), 2);
    // Subtract and Remainder have no such lower limit, and the remainder takes the sign of the
    // first operand.
    EXPECT_EQ(Subtract(3, 5), -2);
    EXPECT_EQ(Remainder(-7, 5), -2);
}

TEST(NumberUtils, CalculatesPricesThatGrowByLevel) {
    EXPECT_EQ(MultiPowBigInt(100, 1.07f, 50), 2945);
    EXPECT_EQ(MultiPowBigInt(100, 1.17f, 60), 1233500);  // a factor above 10000 loses its fraction
    EXPECT_EQ(MultiPowBigInt(1000, 2, 10), 1024000);
    EXPECT_EQ(MultiPowBigInt(0, 1.1f, 5), 1);
    EXPECT_EQ(MultiPowBigInt(100, 1.1f, 0), 100);
    EXPECT_EQ(MultiPowBigInt(100, NAN, 3), 100);

    // Results beyond the range of a float are put together from parts. Powers of two stay exact.
    EXPECT_EQ(PowBigInt(2, 300), BigInteger::Pow(2, 300));
    // The largest float is just below 2 to the power of 128.
    EXPECT_EQ(MultiPowBigInt(3, 2, 1000), BigInteger::Pow(2, 1000) * 3);
    // Not even the tenth power of this number fits into a float.
    EXPECT_EQ(PowBigInt(8192, 25), BigInteger::Pow(8192, 25));
    // Prices grow evenly, whether or not the power fits into a float.
    for (int level = 600; level < 1500; level += 100) {
        double growth = MultiPowBigInt(100, 1.07f, level + 1).ToDouble() / MultiPowBigInt(100, 1.07f, level).ToDouble();
        EXPECT_NEAR(growth, 1.07, 0.001) << level;
    }
}

TEST(NumberUtils, DividesAmountsForProgressBars) {
    Context fresh;
    // Quotient cuts to three decimals and raises small results to 0.01, but leaves 0 alone.
    // DivideToFloat has the lower limit 0.0001 and stops at 1.
    EXPECT_FLOAT_EQ(Quotient(123456, 1000000), 0.123f);
    EXPECT_EQ(Quotient(5, 5), 1);
    EXPECT_EQ(Quotient(0, 9), 0);
    EXPECT_FLOAT_EQ(Quotient(1, 100000), 0.01f);
    EXPECT_FLOAT_EQ(Quotient(BigInteger::Pow(10, 50), BigInteger::Pow(10, 50) * 4), 0.25f);
    EXPECT_FLOAT_EQ(DivideToFloat(1, 1000000), 0.0001f);
    EXPECT_EQ(DivideToFloat(BigInteger::Pow(10, 50), 1), 1);
}

TEST(NumberUtils, ReadsAndWritesAmountsAsText) {
    Context fresh;
    EXPECT_EQ(ParseBigInteger(""), 0);
    EXPECT_EQ(ParseBigInteger("1.5"), 1);
    EXPECT_EQ(ParseBigInteger(" -42 "), -42);
    EXPECT_EQ(ToInvariantString(BigInteger(-5)), "0");
    EXPECT_EQ(ToInvariantString(37.4f, "F1"), "37.4");
    EXPECT_EQ(ParseFloat("abc"), 1);
    EXPECT_EQ(ParseFloat("0.25"), 0.25f);
}

TEST(NumberUtils, RoundsMarketValuesHalfToEven) {
    // 0.05 + 2 * 0.1 = 0.25 lies halfway between 0.2 and 0.3 and goes to the even digit.
    EXPECT_EQ(MarketProcessA(0.05f, 0.1f, 2), 0.2f);
    EXPECT_EQ(MarketProcessC(10, 0.15f, 3), 9.6f);  // 9.55 is slightly more in single precision
}

TEST(StringUtils, ShortensAmounts) {
    // Amounts keep one decimal, which is cut and not rounded, so 1999 is 1.9K and never 2K. From
    // 10^18 on, two letters count the thousands: 10^81 is 21 steps after Aa, which gives Av, and
    // 26 steps give Ba. Zu is the last unit, so larger amounts get a longer number in front.
    struct { BigInteger amount; const char* text; } cases[] = {
        {0, "0"}, {999, "999"}, {-5000, "-5000"}, {1000, "1K"}, {1050, "1K"}, {1100, "1.1K"}, {1999, "1.9K"}, {999999, "999.9K"}, {1234567, "1.2M"},
        {BigInteger::Pow(10, 15), "1Q"}, {BigInteger::Pow(10, 18), "1Aa"}, {BigInteger::Pow(10, 20) * 25, "2.5Ab"}, {BigInteger::Pow(10, 81), "1Av"},
        {BigInteger::Pow(10, 96), "1Ba"}, {BigInteger::Pow(10, 676 * 3), "1Zu"}, {BigInteger::Pow(10, 677 * 3), "1000Zu"}};
    for (const auto& c : cases) EXPECT_EQ(StringUtils::GetNumStr(c.amount), c.text);
    EXPECT_EQ(StringUtils::GetNumStr(2.5f), "2");
    EXPECT_EQ(StringUtils::GetNumStr(1500), "1.5K");
}
