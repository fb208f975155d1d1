#include "services/ads/ADManager.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/SupportBehavior.h"
#include "core/Try.h"
#include "engine/assets/Settings.h"
#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/RemoteConfigManager.h"
#include "models/DataStatic.h"
#include "models/PlayerRecordModel.h"
#include "models/interfaces/IShop.h"
#include "services/AnalyticsManager.h"
#include "services/ads/EditorADHandler.h"
#include "services/ads/MaxADHandler.h"
#include "services/ads/RemoteValues.h"

namespace CFramework {

static constexpr const char* ServiceKey = "service.APPLOVIN_ID";
static BaseADHandler& Handler() {
    if (Settings::Text(ServiceKey).empty()) return EditorADHandler::Inst();
    return MaxADHandler::Inst();
}

ADManager::ADManager() : interstitial(Settings::Text("remote.AND_INT_ID")), rewardVideo(Settings::Text("remote.AND_RV_ID")), adHandler(Handler()) {}
ADManager::~ADManager() = default;
bool ADManager::IsInited() { return adHandler.IsInited(); }
void ADManager::SetDebug(bool enable) { BaseADHandler::SetDebug(enable); }
bool ADManager::IsDebug() const { return BaseADHandler::IsDebug(); }

void ADManager::Dispose() {
    EvtDispatcher::RemoveListener(Events::OnRCFetched, {this, &ADManager::OnRCFetched});
    EvtDispatcher::RemoveListener(Events::OnRCRefresh, {this, &ADManager::OnRCRefresh});
    awaitsFetch_ = awaitsRefresh_ = isADUnitInited = false;
    interstitialUnit.reset();
    rewardVideoUnit.reset();
}

// ---------------------------------------------------------------- remote values
// Copy the remote values that are already known, so that they apply from the start of the game. Everything else waits for the ad service.
void ADManager::Init() {
    if (Mgr::remoteMgr()->IsActive()) RemoteValues::Copy();
    adHandler.Init({this, &ADManager::OnInited});
}

void ADManager::OnInited() {
    awaitsRefresh_ = true;
    awaitsFetch_ = !Mgr::remoteMgr()->IsActive();
    Listen();
    EvtDispatcher::AfterSweep({this, &ADManager::Listen});
    if (!awaitsFetch_) OnRCFetched({});
}

void ADManager::Listen() {
    if (awaitsFetch_) EvtDispatcher::AddListener(Events::OnRCFetched, {this, &ADManager::OnRCFetched});
    if (awaitsRefresh_) EvtDispatcher::AddListener(Events::OnRCRefresh, {this, &ADManager::OnRCRefresh});
}

void ADManager::OnRCFetched(const EventArgs&) {
    EvtDispatcher::RemoveListener(Events::OnRCFetched, {this, &ADManager::OnRCFetched});
    awaitsFetch_ = false;
    SupportBehavior::AddCallbackAfter_Coroutine(0.1f, {this, &ADManager::TakeRemoteValues}, false);
}
void ADManager::OnRCRefresh(const EventArgs&) {
    EvtDispatcher::RemoveListener(Events::OnRCRefresh, {this, &ADManager::OnRCRefresh});
    awaitsRefresh_ = false;
    SupportBehavior::AddCallbackAfter_Coroutine(0.1f, {this, &ADManager::TakeNewValues}, false);
}

void ADManager::TakeRemoteValues() {
    RemoteConfigManager& remote = *Mgr::remoteMgr();
    TakeNewValues();
    if (DataStatic::isDebuggerModel()) AppStatic().InterstitialAdOpen = true;
    RefreshAdIds("", remote.GetStringValueByPlatform("INT_ID"), remote.GetStringValueByPlatform("RV_ID"));
    Try("taking the remote catalogue", [&] {
        Service<IShop>().SetShopId2ProductIdStr(remote.GetStringValue(eRC_KEY::SHOP_IAP_PRODUCTIDS));
        DataStatic::playerRecord()->UpdateAdjustToken(remote.GetStringValue(eRC_KEY::APP_ADJUST_EVENTS));
    });
    if (AnalyticsManager* analytics = Mgr::analyMgr()) analytics->InitAfterFirebaseId();
    EvtDispatcher::Trigger(Events::InitIap);
    PreLoadADs();
}

void ADManager::TakeNewValues() {
    RemoteValues::Copy();
    DebugLog("Adjust_REVENUE_PER = {}", AppStatic().ADJUST_REVENUE_PER);
    DebugLog("RecommendedGameUrl = {}", AppStatic().RecommendedGameUrl);
}

// If `intId` or `rvId` is empty, the built-in id stays. The banner has no built-in id. If the gap between interstitials is 0, no
// interstitials are shown.
void ADManager::RefreshAdIds(const std::string& bnrId, const std::string& intId, const std::string& rvId) {
    banner = bnrId;
    if (!intId.empty()) interstitial = intId;
    if (AppStatic().InterstitialAdFrequency < 1) interstitial.clear();
    if (!rvId.empty()) rewardVideo = rvId;
    DebugLog("Load InterAd *******{}*******", interstitial);
    DebugLog("Load RewardAd *******{}*******", rewardVideo);
}

// ---------------------------------------------------------------- ad units
void ADManager::PreLoadADs() {
    if (Service<IShop>().HasNoad()) return;
    if (!banner.empty()) bannerUnit = std::make_unique<BannerADUnit>(banner, adHandler);
    if (!interstitial.empty()) {
        interstitialUnit = std::make_unique<InterstitialADUnit>(interstitial, adHandler);
        interstitialUnit->Preload();
    }
    if (!rewardVideo.empty()) {
        rewardVideoUnit = std::make_unique<RewardVideoADUnit>(rewardVideo, adHandler);
        rewardVideoUnit->Preload();
    }
    DebugLog("PreLoad ADs!");
    isADUnitInited = true;
}

template <class Unit>
Unit* ADManager::Find(const std::unique_ptr<Unit>& unit, const std::string& unitId, const char* asker) const {
    if (!isADUnitInited) DebugLog("SDK not ready!-{}()", asker);
    else if (unit && unit->Id() == unitId) return unit.get();
    else if (!unitId.empty()) Log::Error("No Such Unit Id:{}", unitId);
    return nullptr;
}

bool ADManager::IsRewardADReady(const std::string& unitId) const {
    const ADUnit* unit = Find(rewardVideoUnit, unitId, "IsRewardADReady");
    return unit && unit->IsReady();
}
bool ADManager::IsInterstitialADReady(const std::string& unitId) const {
    const ADUnit* unit = Find(interstitialUnit, unitId, "IsInterstitialADReady");
    return unit && unit->IsReady();
}

void ADManager::ShowRewardVideoAD(const std::string& adScene, const std::string& unitId, Callback<void(bool)> onReciveCb, Callback<void()> onCloseCb) {
    if (auto* unit = Find(rewardVideoUnit, unitId, "ShowRewardVideoAD")) return unit->Show(adScene, std::move(onReciveCb), std::move(onCloseCb));
    onReciveCb(false);
    onCloseCb();
}
void ADManager::ShowInterstitialAD(const std::string& adScene, const std::string& unitId, Callback<void()> onCloseCb) {
    if (auto* unit = Find(interstitialUnit, unitId, "ShowInterstitialAD")) return unit->Show(adScene, std::move(onCloseCb));
    onCloseCb();
}
void ADManager::ShowBannerAD(const std::string& unitId, eBannerADPosition pos) {
    if (auto* unit = Find(bannerUnit, unitId, "ShowBannerAD")) unit->Show(pos);
}
void ADManager::CloseBannerAD(const std::string& unitId) {
    if (auto* unit = Find(bannerUnit, unitId, "CloseBannerAD")) unit->Close();
}

void ADManager::PreloadRewardVideo() {
    if (rewardVideoUnit) rewardVideoUnit->Preload();
}
void ADManager::PreloadInterstitial() {
    if (interstitialUnit) interstitialUnit->Preload();
}

}  // namespace CFramework
