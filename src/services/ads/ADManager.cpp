#include "services/ads/ADManager.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/SupportBehavior.h"
#include "core/Try.h"
#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/RemoteConfigManager.h"
#include "models/DataStatic.h"
#include "models/PlayerRecordModel.h"
#include "models/neighbours/IShop.h"
#include "services/AnalyticsManager.h"
#include "services/ads/ADUnit.h"
#include "services/ads/MaxADHandler.h"
#include "services/ads/RemoteValues.h"

namespace CFramework {

ADManager::ADManager() : adHandler(MaxADHandler::Inst()) {}
ADManager::~ADManager() = default;
bool ADManager::IsInited() const { return adHandler.IsInited(); }
void ADManager::SetDebug(bool enable) { BaseADHandler::SetDebug(enable); }
bool ADManager::IsDebug() const { return BaseADHandler::IsDebug(); }

// ---------------------------------------------------------------- remote values
// What is known by now holds from the first step of the player's game on; the rest waits for the service.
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
    if (awaitsFetch_) EvtDispatcher::AddListener(Events::OnRCFetched, {this, &ADManager::OnRCFetched}, false);
    if (awaitsRefresh_) EvtDispatcher::AddListener(Events::OnRCRefresh, {this, &ADManager::OnRCRefresh}, false);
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
    RemoteValues::Copy();
    RefreshAdIds();
    Try("taking the remote catalogue", [] {
        RemoteConfigManager& remote = *Mgr::remoteMgr();
        Ask<IShop>().SetShopId2ProductIdStr(remote.GetStringValue(eRC_KEY::SHOP_IAP_PRODUCTIDS));
        DataStatic::playerRecord()->UpdateAdjustToken(remote.GetStringValue(eRC_KEY::APP_ADJUST_EVENTS));
    });
    if (AnalyticsManager* analytics = Mgr::analyMgr()) analytics->InitAfterFirebaseId();
    EvtDispatcher::Trigger(Events::InitIap);
    PreLoadADs();
}

void ADManager::TakeNewValues() { RemoteValues::Copy(); }

void ADManager::RefreshAdIds() {
    RemoteConfigManager& remote = *Mgr::remoteMgr();
    interstitial = AppStatic().InterstitialAdFrequency < 1 ? "" : remote.GetStringValueByPlatform("INT_ID");
    rewardVideo = remote.GetStringValueByPlatform("RV_ID");
    DebugLog("Load InterAd *******{}*******", interstitial);
    DebugLog("Load RewardAd *******{}*******", rewardVideo);
}

// ---------------------------------------------------------------- units
void ADManager::PreLoadADs() {
    if (Ask<IShop>().HasNoad()) return;
    if (!interstitial.empty()) {
        interstitialUnit = std::make_unique<InterstitialADUnit>(interstitial, adHandler);
        interstitialUnit->Preload();
    }
    if (!rewardVideo.empty()) {
        rewardVideoUnit = std::make_unique<RewardVideoADUnit>(rewardVideo, adHandler);
        rewardVideoUnit->Preload();
    }
    DebugLog("PreLoad ADs!");
}

}  // namespace CFramework
