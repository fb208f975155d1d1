#include "services/ads/GameADManager.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/TimeScaleStatic.h"
#include "data/tables/Const.h"
#include "engine/time/Clock.h"
#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/interfaces/IAnalytics.h"
#include "models/interfaces/ISailing.h"
#include "models/interfaces/IShop.h"
#include "models/interfaces/ITutorials.h"
#include "models/interfaces/IWorlds.h"
#include "services/ads/IAdService.h"
#include "services/ads/PlayInterAdPanel.h"

void GameADManager::Init() {
    SetService<IRewardedVideos>(&forPanels_);
    SetService<IInterstitials>(&forPanels_);
    ADManager::Init();
    RefreshInterCdTime();
}

// Pause the game at most once, and resume only this pause, because the game may be paused for other reasons.
void GameADManager::Pause() {
    if (!std::exchange(isPaused_, true)) TimeScaleStatic::PauseGame(*this);
}
void GameADManager::Resume() {
    if (std::exchange(isPaused_, false)) TimeScaleStatic::ResumeGame(*this);
}

// ---------------------------------------------------------------- videos for a reward
bool GameADManager::IsRewardADReady() {
    IShop& shop = Service<IShop>();
    return shop.HasNoad() || shop.GetCoupons() > 0 || ADManager::IsRewardADReady(rewardVideo);
}

void GameADManager::ShowRewardAD(const std::string& evtName, Callback<void(bool)> cb) {
    Callback<void(bool)> answer{NoOwner, [cb](bool isSeen) {
                                    cb(isSeen);
                                    if (isSeen) Service<IWorlds>().FillGemBoard();
                                }};
    IShop& shop = Service<IShop>();
    if (!shop.HasNoad()) {
        if (shop.GetCoupons() < 1) return PlayVideo(evtName, answer);
        shop.SetCoupons(shop.GetCoupons() - 1);
    }
    answer(true);
    DataStatic::SaveAllData();  // saves a used coupon together with its reward
    EvtDispatcher::Trigger(Events::OnRewardVideoReady, true);
    OnRewardFinishCallBack();
}

void GameADManager::PlayVideo(const std::string& evtName, Callback<void(bool)> answer) {
    if (rewardVideoUnit) {
        _isShowingRewardAd = true;
        Pause();
    }
    auto rewarded = [this, evtName, answer](bool isEarned) {
        if (isEarned) {
            if (!evtName.empty()) Service<IAnalytics>().EventOfDay(evtName);
            OnRewardFinishCallBack();
            Service<IAnalytics>().EventOfDay(Const::AD_TOTALAD);
        }
        Resume();
        _isShowingRewardAd = false;
        answer(isEarned);
    };
    isVideoOnScreen_ = true;
    auto closed = [this] {
        isVideoOnScreen_ = false;
        Resume();
        _isShowingRewardAd = false;
    };
    ShowRewardVideoAD(evtName, rewardVideo, {this, rewarded}, {this, closed});
    EvtDispatcher::Trigger(Events::OnRewardVideoReady, false);  // the loaded video is used up
    PreloadRewardVideo();
}

void GameADManager::OnRewardFinishCallBack() {
    RefreshInterCdTime();
    if (auto* announced = Mgr::uiMgr()->Get<PlayInterAdPanel>()) announced->CallOff();
    if (Service<ITutorials>().IsPanelOpen()) return;
    PlayerRecordModel& record = *DataStatic::playerRecord();
    record.RecordWatchRewardAD();
    record.RecordWatchAD();
    record.SetInterAdLimitTime(0);
    Service<ISailing>().WatchAd(1);
}

// ---------------------------------------------------------------- interstitials
void GameADManager::RefreshInterCdTime() {
    _isShowingInterAd = false;
    _lastShowInterstitialTime = Clock::Now();
    DebugLog("RefreshInterCDTime!!!");
}

bool GameADManager::CanForceShowInterstitial() const {
    return !_isShowingInterAd && AppStatic().InterstitialAdOpen && !Service<IShop>().HasNoad() && !Service<ITutorials>().IsPanelOpen() &&
           !Mgr::uiMgr()->Get<PlayInterAdPanel>();
}

bool GameADManager::CanShowInterstitial() const {
    const AppFlags& app = AppStatic();
    return CanForceShowInterstitial() && app.CanOpenInterstitialAd && app.InterstitialAdFrequency > 0 &&
           DataStatic::playerRecord()->GetInterAdLimitTime() >= app.InterstitialAdLimitCount &&
           float(Clock::Now() - _lastShowInterstitialTime) > app.InterstitialAdFrequency && DataStatic::player()->GetCurrentChapterUseIndex() > 0;
}

void GameADManager::TryShowInterstitialAD() {
    if (!CanShowInterstitial()) return;
    if (IsInterstitialADReady())
        Mgr::uiMgr()->Add<PlayInterAdPanel>();
    else
        PreloadInterstitial();
}

void GameADManager::OnPlayInterstitial() {
    PlayInterstitial(Const::InterAdScene_Auto, {this, [] { EvtDispatcher::Trigger(Events::OnShowInterAd); }});
}

void GameADManager::ForceShowInterstitialAD() {
    if (!CanForceShowInterstitial()) return;
    if (!IsInterstitialADReady()) return PreloadInterstitial();
    _lastShowInterstitialTime = Clock::Now();
    PlayInterstitial(Const::InterAdScene_FreeCash, {this, &GameADManager::RefreshInterCdTime});
}

void GameADManager::PlayInterstitial(const char* scene, Callback<void()> closed) {
    _isShowingInterAd = true;
    Service<IAnalytics>().EventOfDay(Const::InterAd_S);
    if (interstitialUnit) Pause();
    auto gone = [this, closed] {
        Resume();
        closed();
        Service<IAnalytics>().EventOfDay(Const::InterAd_G);
        PreloadInterstitial();
    };
    ShowInterstitialAD(scene, interstitial, {this, gone});
}

// ---------------------------------------------------------------- banner
void GameADManager::ShowBanner() {
    if (!Service<IShop>().HasNoad()) ShowBannerAD(banner, eBannerADPosition::Bottom);
}
