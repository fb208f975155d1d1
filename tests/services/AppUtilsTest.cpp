// Remote values, seasons, version numbers and currency symbols.
#include "services/AppUtils.h"

#include <gtest/gtest.h>

#include "../framework/GivenRemoteConfig.h"
#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/time/Clock.h"
#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/RemoteConfigManager.h"
#include "services/ads/RemoteValues.h"

TEST(AppUtilsTest, KeepsRemoteValuesWithinTheirLimits) {
    Context context;
    CFramework::RemoteConfigManager remote(std::make_unique<GivenRemoteConfig>());
    Mgr::Managers().remoteMgr = &remote;
    remote.Init();
    Engine::Step(0.02);
    const AppFlags& app = AppStatic();
    struct {
        const char *key, *value;
        std::function<double()> setting;
        double expected;
    } const cases[] = {
        {"tutorial_openorder", "1", [&] { return app.OpenOrderTutorial; }, 1},
        {"tutorial_openorder", "2", [&] { return app.OpenOrderTutorial; }, 1},
        {"tutorial_openorder", "7", [&] { return app.OpenOrderTutorial; }, 6},
        {"tutorial_openorder", "-4294967290", [&] { return app.OpenOrderTutorial; }, 1},
        {"login_activity", "3", [&] { return app.LoginActivityTestIndex; }, 7},
        {"login_activity", "0", [&] { return app.LoginActivityTestIndex; }, 0},
        {"open_sailingadventure", "1", [&] { return app.OpenSailingAdventureIndex; }, 1},
        {"open_sailingadventure", "4", [&] { return app.OpenSailingAdventureIndex; }, 4},
        {"visual_adventure", "-2", [&] { return app.OpenAdventureVisualIndex; }, 1},
        {"INT_GAP", "-5", [&] { return app.InterstitialAdFrequency; }, 0},
        {"INT_GAP", "90.5", [&] { return app.InterstitialAdFrequency; }, 90},
        {"INT_OPEN", "0", [&] { return app.InterstitialAdOpen; }, 0},
        {"interad_limitcount", "-1", [&] { return app.InterstitialAdLimitCount; }, 0},
        {"seafood_recycling", "1", [&] { return app.IsRecycleSeafood; }, 1},
        {"AdRevenueValue", "1.5", [&] { return app.AdRevenueValue; }, 1.5},
        {"easter_egg_open", "true", [&] { return app.OpenEasterEgg; }, 1},
        {"GiftCodeConfig", R"({"codes":[1,2]})", [&] { return double(app.GiftCodeConfigJsonData["codes"].Size()); }, 2},
        {"GiftCodeConfig", R"({"codes":)", [&] { return double(app.GiftCodeConfigJsonData.Size()); }, 0},
    };
    for (const auto& c : cases) {
        GivenRemoteConfig::values = {{c.key, c.value}};
        RemoteValues::Copy();
        EXPECT_EQ(c.setting(), c.expected) << c.key << " " << c.value;
    }
}

TEST(AppUtilsTest, EndsSeasonsAtTheStartOfTheirLastDay) {
    Context context;
    struct {
        const char* moment;
        bool isBlackFriday, isChristmas;
    } const cases[] = {{"2026-10-16 23:59:59", false, false}, {"2026-10-17 00:00:00", true, false}, {"2026-12-01 00:00:00", true, true},
                       {"2026-12-01 00:00:01", false, true},  {"2027-01-31 00:00:00", false, true}, {"2027-01-31 00:00:01", false, false}};
    for (const auto& c : cases) {
        Clock::SetUtc(*DateTime::Parse(c.moment));
        AppUtils::CheckInHolidayPromotion();
        EXPECT_EQ(AppStatic().IsBlackFriday, c.isBlackFriday) << c.moment;
        EXPECT_EQ(AppStatic().IsInChristmas, c.isChristmas) << c.moment;
    }
}

TEST(AppUtilsTest, ConvertsAVersionToANumber) {
    for (auto [version, code] : {std::pair{"1.5.18", 10518}, {"2.0.15", 20015}, {"1.12.3.4", 11207}}) EXPECT_EQ(AppUtils::GetVersionCode(version), code) << version;
}

TEST(AppUtilsTest, ReturnsTheLastSymbolForAnUnknownCurrency) {
    Context context;
    for (auto [code, sign] : {std::pair{"XXX", ""}, {"eur", "€"}, {"", "€"}, {"XXX", "€"}, {"USD", "$"}}) EXPECT_EQ(AppUtils::GetCurrentSymbol(code), sign) << code;
}
