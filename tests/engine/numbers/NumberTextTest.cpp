#include "engine/numbers/NumberText.h"

#include <gtest/gtest.h>

TEST(NumberText, WritesNumbersByFormat) {
    struct { float value; const char* format; const char* text; } cases[] = {
        {0.15f * 100, "", "15"}, {0.1f, "", "0.1"}, {-1234.5f, "", "-1234.5"}, {1234567, "", "1234567"}, {12345678, "", "1.234568E+07"},
        {0.0001f, "", "0.0001"}, {0.00001f, "", "1E-05"}, {0, "", "0"}, {-0.0f, "", "0"}, {NAN, "F1", "NaN"},
        {1500, "G2", "1.5E+03"}, {5, "G2", "5"}, {99.9f, "G2", "1E+02"}, {0.25f, "G2", "0.25"},
        {2.5f, "F0", "3"}, {-2.5f, "F0", "-3"}, {0.4f, "F0", "0"}, {-0.4f, "F0", "0"}, {0.35f, "F1", "0.4"}, {37.4f, "F1", "37.4"}, {12, "F1", "12.0"},
        {9.96f, "F1", "10.0"}, {0.05f, "F1", "0.1"}, {0.04f, "F1", "0.0"}, {3, "F2", "3.00"}, {16777216, "F0", "16777216"}, {1e20f, "F0", "100000002004087734272"},
        {1234567.5f, "N0", "1,234,568"}, {999, "N0", "999"}, {-1000, "N0", "-1,000"},
        {0.125f, "0.00", "0.13"}, {5, "00", "05"}, {59.6f, "00", "60"}, {125, "00", "125"}, {7, "000", "007"}, {5, "00:00", "00:05"}, {125, "00:00", "01:25"},
        {1.5f, "0.#", "1.5"}, {2, "0.#", "2"}, {1234567.25f, "#,#.#", "1,234,567"}, {1500.5f, "#,##0.0#", "1,500.5"}, {0, "#,#.#", ""}, {0.5f, "#.#", ".5"}};
    for (const auto& c : cases) EXPECT_EQ(NumberText::Format(c.value, c.format), c.text) << c.value << " as " << c.format;

    EXPECT_EQ(NumberText::ToText(0.1), "0.1");
    EXPECT_EQ(NumberText::ToText(1e300), "1E+300");
    EXPECT_EQ(NumberText::Format(INT64_MIN, "N0"), "-9,223,372,036,854,775,808");
    EXPECT_EQ(NumberText::Format(0, "00"), "00");
    EXPECT_EQ(NumberText::Format(100, ""), "100");
}

TEST(NumberText, ReadsNumbersAndNothingElse) {
    struct { const char* text; std::optional<float> value; } cases[] = {
        {"1.5", 1.5f}, {" -2 ", -2.0f}, {"+.5", 0.5f}, {"1E+03", 1000.0f}, {"3.", 3.0f}, {"", {}}, {"abc", {}}, {"1,5", {}}, {"1.5x", {}}, {"inf", {}}, {"nan", {}}, {"+-1", {}}, {"1e99", {}}};
    for (const auto& c : cases) EXPECT_EQ(NumberText::ParseFloat(c.text), c.value) << c.text;
    EXPECT_EQ(NumberText::ParseInt("2147483648"), std::nullopt);
    EXPECT_EQ(NumberText::ParseLong("2147483648"), 2147483648);
    EXPECT_EQ(NumberText::ParseInt("1.0"), std::nullopt);
}

TEST(NumberText, RoundsToEvenAndStaysInRange) {
    EXPECT_EQ(NumberText::RoundToInt(2.5), 2);
    EXPECT_EQ(NumberText::RoundToInt(3.5), 4);
    EXPECT_EQ(NumberText::Round(0.25, 1), 0.2);
    EXPECT_EQ(NumberText::ToInt(-2.9), -2);
    EXPECT_EQ(NumberText::FloorToInt(-2.1), -3);
    EXPECT_EQ(NumberText::ToInt(1e20), INT32_MAX);
    EXPECT_EQ(NumberText::ToInt(NAN), 0);
    EXPECT_EQ(NumberText::ToLong(1e30), INT64_MAX);
    EXPECT_EQ(NumberText::ToLong(-1e30), INT64_MIN);
}
