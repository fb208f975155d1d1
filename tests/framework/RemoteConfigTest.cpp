/*
 * Checks where RemoteConfigManager takes its values from: built-in defaults until the first engine
 * step, then the service. The service is GivenRemoteConfig, whose static map the tests fill.
 * Values arrive as text, so the number getters must also cope with text that isn't a usable
 * number.
 */
#include "framework/RemoteConfigManager.h"

#include <gtest/gtest.h>

#include "GivenRemoteConfig.h"
#include "engine/Context.h"
#include "engine/Engine.h"

struct RemoteConfigTest : testing::Test {
    Context context;
    CFramework::RemoteConfigManager remote{std::make_unique<GivenRemoteConfig>()};
    RemoteConfigTest() {
        Log::SetQuiet(true);
        Log::Clear();
        // The map is static and shared by all tests, so it's emptied before the manager starts.
        GivenRemoteConfig::values.clear();
        remote.Init();
    }
    ~RemoteConfigTest() override { Log::SetQuiet(false); }
};

TEST_F(RemoteConfigTest, UsesDefaultsUntilTheServiceAnswers) {
    GivenRemoteConfig::values = {{"INT_GAP", "60"}, {"AND_RV_ID", "abc"}};
    EXPECT_FALSE(remote.IsActive());
    // The service already holds 60, but before the first step the default 180 counts.
    EXPECT_EQ(remote.GetLongValue("INT_GAP"), 180);
    EXPECT_EQ(remote.GetStringValue("total_ads_revenue_threshold"), "0.01");
    EXPECT_EQ(remote.GetDoubleValue("total_ads_revenue_threshold"), 0.01);
    EXPECT_TRUE(remote.GetBoolValue(eRC_KEY::ads_UmpEnabled));
    EXPECT_FALSE(remote.GetBoolValue(eRC_KEY::GiftCodeOpen));
    // This key has no default, so the result is "0" with a log entry. The single entry shows that
    // the calls above logged nothing.
    EXPECT_EQ(remote.GetStringValue("AND_BNR_ID"), "0");
    EXPECT_EQ(Log::Find("Try to get a unavailble string value!").size(), 1u);
    Engine::Step(0.02);
    EXPECT_TRUE(remote.IsFetched());
    EXPECT_EQ(remote.GetLongValue("INT_GAP"), 60);
    // The platform variant finds AND_RV_ID for RV_ID. For INT_GAP, which has no such entry, it
    // falls back to the plain key.
    EXPECT_EQ(remote.GetStringValueByPlatform("RV_ID"), "abc");
    EXPECT_EQ(remote.GetFloatValueByPlatform("INT_GAP"), 60);
}

TEST_F(RemoteConfigTest, UsesTheDefaultForInvalidNumbers) {
    Engine::Step(0.02);
    struct {
        const char* text;
        int64_t whole;
        float number;
        bool isLogged;
    } const cases[] = {
        {"7", 7, 7, false},       {"7.9", 7, 7.9f, false}, {"-1", -1, -1, false}, {"", 180, 180, true},
        {"soon", 180, 180, true}, {"7 s", 180, 180, true}, {"nan", 180, 180, true}, {"1e99", 180, 180, true},
    };
    // Fractions are cut off for whole numbers, so 7.9 gives 7. Trailing text as in "7 s" spoils
    // the whole value, and 1e99 fits neither an int64_t nor a float, so both give 180.
    for (const auto& c : cases) {
        Log::Clear();
        // The value is changed after the fetch and must be seen at once, so the manager may not
        // cache it.
        GivenRemoteConfig::values["INT_GAP"] = c.text;
        EXPECT_EQ(remote.GetLongValue("INT_GAP"), c.whole) << c.text;
        EXPECT_EQ(remote.GetFloatValue("INT_GAP"), c.number) << c.text;
        EXPECT_EQ(!Log::Find("INT_GAP isn't a number").empty(), c.isLogged) << c.text;
    }
}
