#pragma once
// The interface between ad units and the service that shows ads. The first argument of each signal is the id of the ad unit.
#include "services/ads/IAdService.h"

class BaseADHandler : public Tracked {
public:
    virtual void Init(Callback<void()> initCb) = 0;  // calls initCb once, when the service is ready
    virtual bool IsInited() { return true; }
    virtual void Dispose() {}
    virtual void PreLoadRewardVideoAD(const std::string& /*unitId*/) {}
    virtual void PreLoadInterstitialAD(const std::string& /*unitId*/) {}
    virtual void ShowBannerAD(eBannerADPosition, const std::string& /*unitId*/) {}
    virtual void CloseBannerAD(const std::string& /*unitId*/) {}
    virtual void ShowRewardVideoAD(const std::string& unitId, const std::string& adScene) = 0;
    virtual void ShowInterstitialAD(const std::string& unitId, const std::string& adScene) = 0;
    virtual bool IsRewardADReady(const std::string& unitId) = 0;
    virtual bool IsInterstitialADReady(const std::string& unitId) = 0;

    Signal<const std::string&, bool> adShowCbs;    // [unit id, whether the ad is shown; false: it failed]
    Signal<const std::string&, bool> adLoadedCbs;  // [unit id, whether the ad was loaded; false: loading failed]
    Signal<const std::string&, bool> adRewardReceiveCbs;
    Signal<const std::string&> videoAdCloseCbs, interstitialCloseCbs;

    // If enabled, testers see messages about ad events.
    static void SetDebug(bool enable);
    static bool IsDebug();
    static void ToastDebug(const std::string& text);
};
