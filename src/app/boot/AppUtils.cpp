#include "app/boot/AppUtils.h"

#include "core/TimeUtils.h"
#include "engine/data/Json.h"
#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/RemoteConfigManager.h"
#include "models/DataStatic.h"
#include "models/PlayerRecordModel.h"

int AppUtils::GetVersionCode() {
    int major = 0, minor = 0, patch = 0;
    std::sscanf(AppVersion, "%d.%d.%d", &major, &minor, &patch);
    return major * 10000 + minor * 100 + patch;
}

void AppUtils::CheckInHolidayPromotion() {
    DateTime now = TimeUtils::GetDateTime();
    int day = now.Month() * 100 + now.Day();
    AppStatic().IsBlackFriday = day >= 1017 && day <= 1201;
    AppStatic().IsInChristmas = day >= 1201 || day <= 131;
}

void AppUtils::CheckAppVersionCode() {
    PlayerRecordModel& record = *DataStatic::playerRecord();
    if (record.GetLastAppVersionCode() != AppStatic().AppVersionCode) record.SetLastAppVersionCode(AppStatic().AppVersionCode);
}

void AppUtils::CopyRemoteValues() {
    using K = eRC_KEY;
    CFramework::RemoteConfigManager& remote = *Mgr::remoteMgr();
    AppFlags& app = AppStatic();
    auto whole = [&](K key) { return int(std::clamp<int64_t>(remote.GetLongValue(key), std::numeric_limits<int>::min(), std::numeric_limits<int>::max())); };
    auto document = [&](K key) { return Json::Parse(remote.GetStringValue(key), nullptr).value_or(Json()); };
    app.FIREBASE_REVENUE_PER = remote.GetDoubleValue(K::FIREBASE_REVENUE_PER);
    app.ADJUST_REVENUE_PER = remote.GetDoubleValue(K::ADJUST_REVENUE_PER);
    app.TIKTOK_REVENUE_PER = remote.GetDoubleValue(K::TIKTOK_REVENUE_PER);
    app.AdRevenueValue = remote.GetDoubleValue(K::AdRevenueValue);
    app.FacebookEventsConfigJsonData = document(K::FacebookEventsConfig);
    app.SingularEventsConfigJsonData = document(K::SingularEventsConfig);
    app.GiftCodeConfigJsonData = document(K::GiftCodeConfig);
    app.IsFBAdsRevenue = whole(K::FB_ADS_REVENUE) > 0;
    app.IsFBPurchaseRevenue = whole(K::FB_PURCHASE_REVENUE) > 0;
    app.IsRecycleSeafood = whole(K::seafood_recycling) > 0;
    app.IsRecommendedGame = remote.GetBoolValue(K::recommendedGame);
    app.RecommendedGameUrl = remote.GetStringValue(K::recommendedGameUrl);
    app.OpenOrderTutorial = std::max(whole(K::tutorial_openorder), 2) - 1;
    app.LoginActivityTestIndex = whole(K::login_activity) > 0 ? 7 : 0;
    auto opensFrom = [&](K key) { return std::max(whole(key), 1); };
    app.OpenSailingAdventureIndex = opensFrom(K::open_sailingadventure);
    app.OpenAdventureVisualIndex = opensFrom(K::visual_adventure);
    app.InterstitialAdOpen = whole(K::INT_OPEN) > 0;
    app.InterstitialAdFrequency = float(std::max(whole(K::INT_GAP), 0));
    app.InterstitialAdLimitCount = std::max(whole(K::interad_limitcount), 0);
    app.AdRevenueEventPersistence = remote.GetBoolValue(K::ads_RevenueEventPersistence);
    app.OpenEasterEgg = remote.GetBoolValue(K::easter_egg_open);
    app.IsOpenGiftCode = remote.GetBoolValue(K::GiftCodeOpen);
}
