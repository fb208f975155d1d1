#include "engine/numbers/BigInteger.h"

#include <gtest/gtest.h>

#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"

namespace {
using Wide = __int128;

std::string ToText(Wide value) {
    if (value == 0) return "0";
    std::string text;
    for (unsigned __int128 rest = value < 0 ? -value : value; rest > 0; rest /= 10) text += char('0' + int(rest % 10));
    if (value < 0) text += '-';
    return {text.rbegin(), text.rend()};
}

// Values around 0 and the limits of 32 and 64 bits, and random ones.
std::vector<int64_t> Corners() {
    std::vector<int64_t> corners = {0, 1, -1, 2, -2, 10, INT32_MAX, INT32_MIN, INT64_MAX, INT64_MAX - 1, INT64_MIN, INT64_MIN + 1};
    Random random(5);
    for (int i = 0; i < 20; ++i) {
        int64_t value = int64_t(random.Range(INT32_MIN, INT32_MAX)) * random.Range(INT32_MIN, INT32_MAX);
        corners.push_back(value >> random.Range(0, 60));
    }
    return corners;
}
}  // namespace

TEST(BigInteger, CalculatesCorrectlyAroundTheLimitOf64Bits) {
    for (int64_t a : Corners()) {
        for (int64_t b : Corners()) {
            SCOPED_TRACE(fmt::format("{} and {}", a, b));
            BigInteger x = a, y = b;
            EXPECT_EQ((x + y).ToString(), ToText(Wide(a) + b));
            EXPECT_EQ((x - y).ToString(), ToText(Wide(a) - b));
            EXPECT_EQ((x * y).ToString(), ToText(Wide(a) * b));
            EXPECT_EQ(x < y, a < b);
            EXPECT_EQ(BigInteger::MultiplyAndDivide(x, y, 10000).ToString(), ToText(Wide(a) * b / 10000));
            EXPECT_EQ(BigInteger::MultiplyAndDivide(x * x, y, 10000), x * x * y / 10000);
            // A large value that shrinks must equal one that was never large.
            EXPECT_EQ((x + y) - y, x);
            EXPECT_EQ(((x + y) - y).Hash(), x.Hash());
            if (b == 0) continue;
            EXPECT_EQ((x / y).ToString(), ToText(Wide(a) / b));
            EXPECT_EQ((x % y).ToString(), ToText(Wide(a) % b));
            EXPECT_EQ((x * y) / y, x);
        }
    }
    EXPECT_THROW(BigInteger(5) / 0, std::domain_error);
    EXPECT_THROW(BigInteger::Pow(10, 30) % 0, std::domain_error);
}

TEST(BigInteger, CopiesOfLargeValuesAreIndependent) {
    BigInteger a = BigInteger::Pow(10, 40);
    BigInteger b = a;
    a += 1;
    EXPECT_EQ(b.ToString(), "1" + std::string(40, '0'));
    b = std::move(a);
    EXPECT_EQ(b % 10, 1);
    b = *&b;
    EXPECT_EQ(b.ToString().size(), 41u);
    b = 7;
    EXPECT_EQ(b, 7);
}

TEST(BigInteger, ReadsWholeNumbersOnly) {
    std::string many = "-" + std::string(50, '9');
    struct { std::string text; std::optional<std::string> value; } cases[] = {
        {"42", "42"}, {" -42 ", "-42"}, {"+7", "7"}, {"000", "0"}, {"-0", "0"}, {many, many}, {"9223372036854775808", "9223372036854775808"},
        {"-9223372036854775808", "-9223372036854775808"}, {"", {}}, {"-", {}}, {"1.5", {}}, {"1,000", {}}, {"1e5", {}}, {"- 5", {}}, {"+-5", {}}, {"0x10", {}}};
    for (const auto& c : cases) {
        auto value = BigInteger::Parse(c.text);
        EXPECT_EQ(value ? value->ToString() : "", c.value.value_or("")) << c.text;
    }
}

TEST(BigInteger, ConvertsToAndFromFloats) {
    EXPECT_EQ(BigInteger(-2.9), -2);
    EXPECT_EQ(BigInteger(std::numeric_limits<float>::max()).ToString(), "340282346638528859811704183484516925440");
    EXPECT_EQ(BigInteger(9223372036854775808.0).ToString(), "9223372036854775808");
    EXPECT_THROW(BigInteger{std::numeric_limits<double>::infinity()}, std::domain_error);

    // 2^56 is half the distance from 2^80 to the next float. Exactly half is rounded to the even neighbour, one more is rounded up.
    BigInteger power = BigInteger::Pow(2, 80), half = BigInteger::Pow(2, 56);
    EXPECT_EQ((power + half).ToFloat(), std::ldexp(1.0f, 80));
    EXPECT_EQ((power + half + 1).ToFloat(), std::nextafter(std::ldexp(1.0f, 80), INFINITY));
    EXPECT_EQ((-power - half - 1).ToFloat(), -std::nextafter(std::ldexp(1.0f, 80), INFINITY));
    EXPECT_EQ(BigInteger::Pow(10, 39).ToFloat(), INFINITY);
    EXPECT_EQ(BigInteger::Pow(10, 39).ToDouble(), 1e39);

    EXPECT_EQ(BigInteger(3000000000).ToInt(), INT32_MAX);
    EXPECT_EQ((-power).ToInt(), INT32_MIN);
    EXPECT_EQ(power.ToLong(), INT64_MAX);
}

TEST(BigInteger, IsDecimalTextInRecords) {
    BigInteger value = 5;
    std::string error;
    const FieldType& type = *Fields::TypeOf<BigInteger>();
    EXPECT_FALSE(Fields::Parse(type, &value, "1.5", error));
    EXPECT_EQ(value, 5);
    EXPECT_TRUE(Fields::Parse(type, &value, "123456789012345678901234567890", error));
    EXPECT_EQ(type.print(&value), "123456789012345678901234567890");
}
