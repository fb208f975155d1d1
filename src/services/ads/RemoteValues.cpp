#include "services/ads/RemoteValues.h"

#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/RemoteConfigManager.h"

void RemoteValues::Copy() {
    using K = eRC_KEY;
    CFramework::RemoteConfigManager& remote = *Mgr::remoteMgr();
    AppFlags& app = AppStatic();
    auto whole = [&](K key) { return int(std::clamp<int64_t>(remote.GetLongValue(key), std::numeric_limits<int>::min(), std::numeric_limits<int>::max())); };
    auto document = [&](K key) { return Json::Parse(remote.GetStringValue(key), nullptr).value_or(Json()); };
    app.InterstitialAdOpen = whole(K::INT_OPEN) > 0;
    app.InterstitialAdFrequency = float(std::max(whole(K::INT_GAP), 0));
    app.FIREBASE_REVENUE_PER = remote.GetDoubleValue(K::FIREBASE_REVENUE_PER);
    app.ADJUST_REVENUE_PER = remote.GetDoubleValue(K::ADJUST_REVENUE_PER);
    app.TIKTOK_REVENUE_PER = remote.GetDoubleValue(K::TIKTOK_REVENUE_PER);
    app.FacebookEventsConfigJsonData = document(K::FacebookEventsConfig);
    app.SingularEventsConfigJsonData = document(K::SingularEventsConfig);
    app.GiftCodeConfigJsonData = document(K::GiftCodeConfig);
    app.IsRecycleSeafood = whole(K::seafood_recycling) > 0;
    app.IsFBAdsRevenue = whole(K::FB_ADS_REVENUE) > 0;
    app.IsFBPurchaseRevenue = whole(K::FB_PURCHASE_REVENUE) > 0;
    app.OpenOrderTutorial = std::max(whole(K::tutorial_openorder), 2) - 1;
    auto opensFrom = [&](K key) { return std::max(whole(key), 1); };
    app.OpenSailingAdventureIndex = opensFrom(K::open_sailingadventure);
    app.OpenAdventureVisualIndex = opensFrom(K::visual_adventure);
    app.InterstitialAdLimitCount = std::max(whole(K::interad_limitcount), 0);
    app.LoginActivityTestIndex = whole(K::login_activity) > 0 ? 7 : 0;
    app.OpenEasterEgg = remote.GetBoolValue(K::easter_egg_open);
    app.AdRevenueEventPersistence = remote.GetBoolValue(K::ads_RevenueEventPersistence);
    app.IsOpenGiftCode = remote.GetBoolValue(K::GiftCodeOpen);
    app.AdRevenueValue = remote.GetDoubleValue(K::AdRevenueValue);
    app.IsRecommendedGame = remote.GetBoolValue(K::recommendedGame);
    app.RecommendedGameUrl = remote.GetStringValue(K::recommendedGameUrl);
}
