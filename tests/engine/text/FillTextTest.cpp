#include "engine/text/FillText.h"

#include <gtest/gtest.h>

#include "engine/text/Unicode.h"

TEST(FillText, FormatsValuesInPlaceholders) {
    EXPECT_EQ(FillText("{1} x{0}", 3, "Salmon"), "Salmon x3");
    EXPECT_EQ(FillText("{0:F1}% {1:G2} {2:00}", 2.5f, 1500.0f, 7), "2.5% 1.5E+03 07");
    EXPECT_EQ(FillText("{0}", BigInteger::Pow(10, 20)), "100000000000000000000");
    EXPECT_EQ(FillText("{{0}} {0}", "a"), "{0} a");
}

TEST(FillText, ShowsABrokenPatternAsItIs) {
    for (const char* pattern : {"{1}", "{", "}", "{x}", "{-1}", "{}", "a {0"}) EXPECT_EQ(FillText(pattern, "value"), pattern);
}

TEST(Unicode, ConvertsCaseAndUtf16BeyondAscii) {
    EXPECT_EQ(Unicode::ToLower("ÄRGER Ж"), "ärger ж");
    EXPECT_EQ(Unicode::UpperFirst("éclair"), "Éclair");
    EXPECT_EQ(Unicode::UpperFirst(""), "");
    std::string text = "a€😀";
    EXPECT_EQ(Unicode::ToUtf16(text), u"a€😀");
    EXPECT_EQ(Unicode::FromUtf16(u"a€😀"), text);
    EXPECT_EQ(Unicode::ToUtf16("\xff"), u"\uFFFD");
}
