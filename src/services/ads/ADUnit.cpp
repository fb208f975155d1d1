#include "services/ads/ADUnit.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/SupportBehavior.h"
#include "services/ads/BaseADHandler.h"

ADUnit::ADUnit(std::string id, BaseADHandler& service) : unitId(std::move(id)), handler(service) {
    handler.adShowCbs.Add({this, &ADUnit::OnShow});
}

void ADUnit::Preload() {
    if (!IsReady()) Load();
}

void BannerADUnit::Show(eBannerADPosition pos) { handler.ShowBannerAD(pos, unitId); }
void BannerADUnit::Close() { handler.CloseBannerAD(unitId); }

// ---------------------------------------------------------------- interstitial
InterstitialADUnit::InterstitialADUnit(std::string id, BaseADHandler& service) : ADUnit(std::move(id), service) {
    handler.interstitialCloseCbs.Add({this, &InterstitialADUnit::OnADClose});
    DebugLog("InterstitialADUnit Init id=***{}***", unitId);
}
bool InterstitialADUnit::IsReady() const { return handler.IsInterstitialADReady(unitId); }
void InterstitialADUnit::Load() { handler.PreLoadInterstitialAD(unitId); }

void InterstitialADUnit::Show(const std::string& adScene, Callback<void()> closed) {
    if (!IsReady()) return closed();
    onCloseCb = std::move(closed);
    handler.ShowInterstitialAD(unitId, adScene);
}

void InterstitialADUnit::OnShow(const std::string& id, bool isShown) {
    if (id != unitId) return;
    if (isShown) return Preload();
    std::exchange(onCloseCb, {})();
}

void InterstitialADUnit::OnADClose(const std::string& id) {
    if (id != unitId) return;
    std::exchange(onCloseCb, {})();
    Preload();
}

// ---------------------------------------------------------------- rewarded video
RewardVideoADUnit::RewardVideoADUnit(std::string id, BaseADHandler& service) : ADUnit(std::move(id), service) {
    handler.adLoadedCbs.Add({this, &RewardVideoADUnit::OnLoaded});
    handler.adRewardReceiveCbs.Add({this, &RewardVideoADUnit::OnRewardReceive});
    handler.videoAdCloseCbs.Add({this, &RewardVideoADUnit::OnADClose});
    DebugLog("RewardVideoADUnit Init id=***{}***", unitId);
}
bool RewardVideoADUnit::IsReady() const { return handler.IsRewardADReady(unitId); }
void RewardVideoADUnit::Load() { handler.PreLoadRewardVideoAD(unitId); }

void RewardVideoADUnit::Show(const std::string& adScene, Callback<void(bool)> rewarded, Callback<void()> closed) {
    if (!IsReady()) {
        Preload();
        rewarded(false);
        return closed();
    }
    onReceiveRewardCb = std::move(rewarded);
    onCloseCb = std::move(closed);
    handler.ShowRewardVideoAD(unitId, adScene);
}

void RewardVideoADUnit::OnLoaded(const std::string& id, bool isLoaded) {
    if (id != unitId) return;
    retry_.Stop();  // cancels the previous retry, so that at most one is planned
    if (isLoaded) {
        reloadGap = DEFAULT_AD_RELOAD_GAP;
        return EvtDispatcher::Trigger(Events::OnRewardVideoReady, true);
    }
    retry_ = SupportBehavior::AddCallbackAfter_Coroutine(reloadGap, {this, &RewardVideoADUnit::Preload}, false);
    reloadGap = std::min(reloadGap * 2, DEFAULT_AD_MAX_RELOAD_GAP);
    BaseADHandler::ToastDebug(fmt::format("[ADUnit Retry load] gap:{}", reloadGap));
}

void RewardVideoADUnit::OnShow(const std::string& id, bool isShown) {
    if (id != unitId || isShown) return;
    std::exchange(onReceiveRewardCb, {})(false);
    std::exchange(onCloseCb, {})();
}

void RewardVideoADUnit::OnRewardReceive(const std::string& id, bool isEarned) {
    if (id == unitId) std::exchange(onReceiveRewardCb, {})(isEarned);
}

void RewardVideoADUnit::OnADClose(const std::string& id) {
    if (id != unitId) return;
    std::exchange(onCloseCb, {})();  // keeps onReceiveRewardCb, because the reward may still arrive later
    Load();
}
