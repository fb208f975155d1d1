#include "spare/words/StringUtils.h"

#include <gtest/gtest.h>

TEST(MoreTexts, RecognisesEmailAddressesAndPhoneNumbers) {
    struct { const char* text; bool mail; } cases[] = {
        {" first-name.last@mail.example.com ", true}, {"a@b.de", true}, {"a@b", false}, {"a@b.museum", false}, {"a..b@c.de", false}, {"@b.de", false}, {"a@b@c.de", false}, {"a b@c.de", false}, {"", false}};
    for (const auto& c : cases) EXPECT_EQ(StringUtils::IsEmail(c.text), c.mail) << c.text;
    EXPECT_EQ(StringUtils::GetIntNumber("a1 b2-c3"), 123);
    EXPECT_TRUE(StringUtils::IsPhoneNumber("12345678"));
    EXPECT_FALSE(StringUtils::IsPhoneNumber("123456789"));
}
