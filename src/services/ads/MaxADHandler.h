#pragma once
// Passes requests and the player's consent to the ad service, and the service's events to the game. Also reports the revenue of each ad.
#include "services/ads/BaseADHandler.h"

class MaxADHandler : public BaseADHandler {
public:
    static MaxADHandler& Inst();
    void Init(Callback<void()> initCb) override;
    bool IsInited() override;
    void Dispose() override;
    void PreLoadRewardVideoAD(const std::string& unitId) override;
    void PreLoadInterstitialAD(const std::string& unitId) override;
    void ShowBannerAD(eBannerADPosition pos, const std::string& unitId) override;
    void CloseBannerAD(const std::string& unitId) override;
    void ShowRewardVideoAD(const std::string& unitId, const std::string& adScene) override;
    void ShowInterstitialAD(const std::string& unitId, const std::string& adScene) override;
    bool IsRewardADReady(const std::string& unitId) override;
    bool IsInterstitialADReady(const std::string& unitId) override;

private:
    void OnStarted();
    void OnAdEvent(const AdEvent& event);
    void OnRevenuePaid(const AdEvent& event);
    Callback<void()> onInitCb;
    std::string _lastRewardAdScene, _lastInterAdScene;  // where the last ad was requested, for the report of its revenue
};
