#include "engine/text/RichText.h"

#include <gtest/gtest.h>

TEST(RichText, OnlyValidTagsAreRemoved) {
    const std::pair<const char*, const char*> cases[] = {
        {"<b>New</b> price", "New price"},
        {"<color=#2A8419>+<size=30>7</size></color>/s", "+7/s"},
        {"<size=80%>small</size>", "small"},
        {"1 < 2 > 0, <3", "1 < 2 > 0, <3"},
        {"<u>x</u> <color=red>y <size=big>z <size=0> <size> <b=1>", "<u>x</u> <color=red>y <size=big>z <size=0> <size> <b=1>"},
        {"never opened</b>, <i>never closed", "never opened</b>, never closed"},
        {"<color=#2A8419", "<color=#2A8419"},
        {"<b>a</i>b</b>c</b>", "a</i>bc</b>"},
    };
    for (auto [text, plain] : cases) EXPECT_EQ(RichText::Plain(text), plain);
}

TEST(RichText, FirstLettersKeepCompleteTags) {
    const std::string text = "Go <b>to <color=#FF0000>sea</color></b>!";
    EXPECT_EQ(RichText::Count(text), 10);
    EXPECT_EQ(RichText::First(text, 2), "Go");
    EXPECT_EQ(RichText::First(text, 4), "Go <b>t</b>");
    EXPECT_EQ(RichText::First(text, 7), "Go <b>to <color=#FF0000>s</color></b>");
    EXPECT_EQ(RichText::First(text, 10), text);
    EXPECT_EQ(RichText::First(text, 99), text);
    for (int n = 0; n <= 10; ++n) EXPECT_EQ(RichText::Count(RichText::First(text, n)), n);
}

// A letter is shown with all its marks or not at all.
TEST(RichText, LettersKeepTheirMarks) {
    EXPECT_EQ(RichText::Count("กำไร"), 3);
    EXPECT_EQ(RichText::First("น้ำ", 1), "น้ำ");
    EXPECT_EQ(RichText::First("e\u0301a", 1), "e\u0301");
    EXPECT_EQ(RichText::Count("क्षण"), 2);
}

TEST(RichText, BrokenBytesBecomeOneCharacterEach) {
    RichText::Letters letters;
    RichText::Read("a\xFFz\xC3 \xE2\x82\xED\xA0\x80 \xC0\xAF\xE0\x80\xAF", true, letters);
    const std::vector<uint32_t> expected{'a', 0xFFFD, 'z', 0xFFFD, ' ', 0xFFFD, 0xFFFD, 0xFFFD, 0xFFFD, 0xFFFD, ' ', 0xFFFD, 0xFFFD, 0xFFFD, 0xFFFD, 0xFFFD};
    EXPECT_EQ(letters.codes, expected);
}
