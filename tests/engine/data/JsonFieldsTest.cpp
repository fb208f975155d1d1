#include "engine/data/JsonFields.h"

#include <gtest/gtest.h>

#include "engine/numbers/Random.h"

namespace {
enum class Colour { None = -1, Red, Green };
struct Part {
    int size = 7;
    std::string name;
    FIELDS(size, name)
};
struct Whole {
    bool on = false;
    int number = 5;
    int64_t large = 0;
    float ratio = 0;
    double exact = 0;
    Colour colour = Colour::Red;
    std::string text;
    std::optional<Part> spare;
    Part part;
    std::vector<Part> parts;
    std::vector<Flag> flags;
    std::vector<std::vector<int>> grid;
    FIELDS(on, number, large, ratio, exact, colour, text, spare, part, parts, flags, grid)
};

Whole Sample() {
    Whole whole{true, -2147483647 - 1, -9223372036854775807 - 1, 0.1f, 1e-300, Colour::None, "ü\n\"\\/\x01 \xff"};
    whole.spare = Part{3, "three"};
    whole.parts = {{1, "one"}, {2, ""}};
    whole.flags = {true, false};
    whole.grid = {{}, {1, 2}};
    return whole;
}
}  // namespace

TEST(JsonFields, ReadsBackWhatItWrote) {
    std::string text = JsonFields::Write(Sample());
    Whole read;
    std::string error;
    ASSERT_TRUE(JsonFields::Read(read, text, error)) << error;
    EXPECT_EQ(JsonFields::Write(read), text);
    EXPECT_EQ(read.text, Sample().text);
    EXPECT_EQ(read.ratio, 0.1f);
    EXPECT_EQ(read.large, Sample().large);
    EXPECT_EQ(read.colour, Colour::None);
    EXPECT_EQ(read.grid, Sample().grid);
    EXPECT_EQ(JsonFields::Write(Part{3, "a\tb"}), R"({"size":3,"name":"a\u0009b"})");
}

TEST(JsonFields, KeepsMissingFieldsAndSkipsUnknownMembers) {
    Whole whole = Sample();
    std::string error;
    std::vector<bool> given;
    ASSERT_TRUE(JsonFields::Read(Fields::Of<Whole>(), &whole, R"( { "old":{"a":[1,{"b":null}],"c":"}"}, "parts":[ {"name":"\u00fc\ud83d\udc1f\/"}, null ],
        "number":null, "ratio":2, "exact":1e3, "part":{"size":0} } )", error, &given)) << error;
    EXPECT_EQ(whole.number, Sample().number);
    EXPECT_EQ(whole.ratio, 2);
    EXPECT_EQ(whole.exact, 1000);
    ASSERT_EQ(whole.parts.size(), 2u);
    EXPECT_EQ(whole.parts[0].size, 7) << "an element begins with its default values";
    EXPECT_EQ(whole.parts[0].name, "ü🐟/");
    EXPECT_TRUE(whole.spare.has_value());
    EXPECT_TRUE(given[9]);
    EXPECT_FALSE(given[1]) << "null doesn't count as a value";
}

TEST(JsonFields, AnUnknownEnumNumberKeepsTheFieldsValue) {
    Whole whole;
    whole.colour = Colour::Green;
    std::string error;
    ASSERT_TRUE(JsonFields::Read(whole, R"({"colour":7,"number":3})", error)) << error;
    EXPECT_EQ(whole.colour, Colour::Green);
    EXPECT_EQ(whole.number, 3);
    EXPECT_FALSE(Log::Find("colour 7").empty());
}

TEST(JsonFields, RejectsDamagedTexts) {
    for (const char* text : {"", "null", "[]", "{", R"({"on":1})", R"({"number":"5"})", R"({"number":2147483648})", R"({"number":1.5})", R"({"large":1e400})",
                             R"({"ratio":1e39})", R"({"ratio":-inf})", R"({"text":5})", R"({"text":"a)", "{\"text\":\"a\nb\"}", R"({"text":"\ud83d"})",
                             R"({"parts":{}})", R"({"parts":[{"size":1}})", R"({"parts":[1]})", R"({"number":1 "on":true})", R"({"number":1,})", R"({"number":1}})",
                             R"({number:1})", R"({"x":nul})"}) {
        Whole whole;
        std::string error;
        EXPECT_FALSE(JsonFields::Read(whole, text, error)) << text;
        EXPECT_FALSE(error.empty()) << text;
    }
    std::string error;
    Whole whole;
    EXPECT_FALSE(JsonFields::Read(whole, R"({"parts":[{"size":1},{"size":true}]})", error));
    EXPECT_TRUE(error.starts_with("parts.size: ")) << error;
    std::string many = "{\"parts\":[";
    for (int i = 0; i < 3'000'000; ++i) many += "{},";
    EXPECT_FALSE(JsonFields::Read(whole, many + "{}]}", error)) << "lists that need too much memory are refused";
    EXPECT_FALSE(JsonFields::Read(whole, "{\"x\":" + std::string(200000, '['), error));
}

TEST(JsonFields, SurvivesRandomDamage) {
    std::string good = JsonFields::Write(Sample()), error;
    Random random(5);
    for (size_t length = 0; length < good.size(); ++length) {
        Whole whole;
        EXPECT_FALSE(JsonFields::Read(whole, std::string_view(good).substr(0, length), error));
    }
    for (int round = 0; round < 20000; ++round) {
        std::string text = good;
        for (int i = random.Range(1, 5); i > 0; --i) text[size_t(random.Range(0, int(text.size())))] = "{}[]\",:0-9eE.\\u\0n"[random.Range(0, 17)];
        Whole whole;
        if (JsonFields::Read(whole, text, error)) JsonFields::Write(whole);
    }
}
