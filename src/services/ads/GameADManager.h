#pragma once
// Decides when the game shows ads, and whether players get a reward. Players without ads get it immediately, players with coupons pay with
// one, and all others watch a video while the game is paused. A reward is given at most once.
//
//     IRewardedVideos& videos = Service<IRewardedVideos>();
//     if (videos.IsRewardADReady()) videos.ShowRewardAD("RV_G_GetFreeMoney", {NoOwner, [](bool isSeen) { ... }});
//
// ShowRewardAD() doesn't call its callback if the player closes the video early.
#include "models/interfaces/IInterstitials.h"
#include "models/interfaces/IRewardedVideos.h"
#include "services/ads/ADManager.h"

class GameADManager : public CFramework::ADManager {
public:
    void Init() override;

    // ---- videos for a reward
    bool IsRewardADReady();
    void ShowRewardAD(const std::string& evtName, Callback<void(bool)> cb);

    // ---- interstitials
    void TryShowInterstitialAD();    // for the main panel: announces an interstitial if one is due and loaded
    void OnPlayInterstitial();       // shows the announced interstitial
    void ForceShowInterstitialAD();  // call it when the player takes free coins without watching a video
    void RefreshInterCdTime();       // restarts the time until the next interstitial
    bool IsInterstitialADReady() const { return ADManager::IsInterstitialADReady(interstitial); }

    // ---- banner
    void ShowBanner();
    void CloseBanner() { CloseBannerAD(banner); }

    bool GetIsShowingAd() const { return _isShowingRewardAd || _isShowingInterAd; }

private:
    struct ForPanels : IRewardedVideos, IInterstitials {
        explicit ForPanels(GameADManager& m) : ads(m) {}
        bool IsRewardADReady() override { return ads.IsRewardADReady(); }
        bool IsOnScreen() override { return ads.isVideoOnScreen_; }
        void ShowRewardAD(const std::string& placement, Callback<void(bool)> result) override { ads.ShowRewardAD(placement, std::move(result)); }
        void TryShowInterstitialAD() override { ads.TryShowInterstitialAD(); }
        void ForceShowInterstitialAD() override { ads.ForceShowInterstitialAD(); }
        GameADManager& ads;
    } forPanels_{*this};
    void OnRewardFinishCallBack();
    void PlayVideo(const std::string& evtName, Callback<void(bool)> answer);
    void PlayInterstitial(const char* scene, Callback<void()> closed);
    bool CanShowInterstitial() const;
    bool CanForceShowInterstitial() const;
    void Pause();
    void Resume();
    bool _isShowingRewardAd = false, _isShowingInterAd = false, isPaused_ = false, isVideoOnScreen_ = false;
    double _lastShowInterstitialTime = 0;  // game time at which the wait for the next interstitial began
};
