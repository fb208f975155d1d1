/*
 * Reads members of one JSON object through typed getters and checks that a member of another type
 * gives the caller's default, with no conversion between number types.
 */
#include "spare/JsonDataExtension.h"

#include <gtest/gtest.h>

using namespace JsonDataExtension;

TEST(JsonDataExtension, ReadsMembersOnlyAsTheirOwnType) {
    Json json = *Json::Parse(R"({"int":5,"long":5000000000,"double":5.5,"bool":false,"text":"t","list":["7",7],"object":{"a":1}})");
    EXPECT_EQ(GetInt(json, "int", -1), 5);
    EXPECT_EQ(GetInt(json, "double", -1), -1);
    EXPECT_EQ(GetLong(json, "int", -1), -1);
    // 5000000000 does not fit in 32 bits, so it is held as a long; the 5 above is an int and
    // GetLong refuses it.
    EXPECT_EQ(GetLong(json, "long", -1), 5000000000);
    EXPECT_EQ(GetDouble(json, "int", -1), -1);
    EXPECT_EQ(GetFloat(json, "double", -1), 5.5f);
    EXPECT_FALSE(GetBool(json, "bool", true));
    EXPECT_TRUE(GetBool(json, "int", true));
    EXPECT_EQ(GetString(json, "text", ""), "t");
    EXPECT_EQ(GetJsonArray(json, "object", "none"), Json("none"));
    EXPECT_EQ(GetJsonData(json, "object", {})["a"].AsInt(), 1);
    // A value that is not an object gives the default too.
    EXPECT_EQ(GetInt(Json(5), "int", -1), -1);

    EXPECT_TRUE(ContainsArrayItem(json["list"], "7"));
    // The text "7" does not match the number 7.
    EXPECT_FALSE(ContainsArrayItem(*Json::Parse("[7]"), "7"));
    EXPECT_FALSE(ContainsArrayItem(json, "text"));
}
