#include "engine/data/Json.h"

#include <gtest/gtest.h>

TEST(Json, ReadsAndWritesADocumentUnchanged) {
    std::string text = R"({"z":1,"a":[true,null,2147483648,0.5,"ü\n"],"m":{"list":[],"none":{}},"big":-9223372036854775808})";
    auto json = Json::Parse(text);
    ASSERT_TRUE(json);
    EXPECT_EQ(json->ToText(), text);
    EXPECT_EQ((*json)["z"].Type(), Json::Kind::Int);
    EXPECT_EQ((*json)["a"][2].Type(), Json::Kind::Long);
    EXPECT_EQ((*json)["a"][3].Type(), Json::Kind::Double);
    EXPECT_EQ(Json::Parse("5.0")->Type(), Json::Kind::Double);
    EXPECT_EQ((*json)["m"]["list"].Type(), Json::Kind::List);
}

TEST(Json, MissingAndUnsuitableValuesGiveTheFallback) {
    Json json = *Json::Parse(R"({"n":5,"t":"x","null":null,"n":6})");
    EXPECT_EQ(json["n"].AsInt(), 6);
    EXPECT_EQ(json["t"].AsInt(7), 7);
    EXPECT_EQ(json["a"]["b"][3]["c"].AsText("none"), "none");
    EXPECT_TRUE(json.Has("null"));
    EXPECT_FALSE(json.Has("a"));
    EXPECT_EQ(Json(5000000000).AsInt(3), 3);
}

TEST(Json, BrokenTextGivesAnErrorNotAnException) {
    std::string deep = std::string(101, '[') + std::string(101, ']'), nested = "1";
    for (int i = 0; i < 101; ++i) nested = "{\"a\":" + nested + "}";
    for (const std::string& text : {std::string(), std::string("{"), std::string("{\"a\":}"), std::string("[1,]"), std::string("nul"), std::string("1 2"), std::string("\"\xff\""), deep, nested}) {
        std::string error;
        EXPECT_FALSE(Json::Parse(text, &error)) << text.substr(0, 20);
        EXPECT_FALSE(error.empty());
    }
    EXPECT_TRUE(Json::Parse(std::string(100, '[') + std::string(100, ']')));
    EXPECT_EQ(Json("\xff").ToText(), "\"\xef\xbf\xbd\"");
    EXPECT_EQ(Json(NAN).ToText(), "null");
}

TEST(Json, CopiesAreIndependent) {
    Json a = Json::Object();
    a.Set("list", Json().Add(1).Add("two"));
    Json b = a;
    b.Set("list", false).Set("more", 1.5);
    EXPECT_EQ(a.ToText(), R"({"list":[1,"two"]})");
    EXPECT_EQ(b.ToText(), R"({"list":false,"more":1.5})");
    b.Remove("list");
    EXPECT_NE(a, b);
}
