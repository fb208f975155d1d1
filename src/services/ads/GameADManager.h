#pragma once
// When the game shows ads, and what it gives for them. Who bought the game free of them is rewarded at once, who has
// a coupon pays with it, everybody else watches a video while the game stands still. Each reward is paid once or not at all.
//
//     IRewardedVideos& videos = Service<IRewardedVideos>();
//     if (videos.IsRewardADReady()) videos.ShowRewardAD("RV_G_GetFreeMoney", {NoOwner, [](bool isSeen) { ... }});
//
// Who closes a video early hears nothing. Interstitials come by themselves, behind a row of gates.
#include "models/interfaces/IInterstitials.h"
#include "models/interfaces/IRewardedVideos.h"
#include "services/ads/ADManager.h"

class GameADManager : public CFramework::ADManager {
public:
    void Init() override;

    // ---- for a reward
    bool IsRewardADReady();
    void ShowRewardAD(const std::string& evtName, Callback<void(bool)> cb);

    // ---- by themselves
    void TryShowInterstitialAD();    // the HUD asks now and then; opens the panel that announces one
    void OnPlayInterstitial();       // the panel's countdown is over
    void ForceShowInterstitialAD();  // the player has declined free cash
    void RefreshInterCdTime();       // the gap to the next one begins now
    bool IsInterstitialADReady() const { return ADManager::IsInterstitialADReady(interstitial); }

    // ---- beside the game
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
    double _lastShowInterstitialTime = 0;  // game time
};
