#pragma once
// What the game's advertising units ask of whoever shows ads, and what they are told. Each listener gets the id of
// the unit that is meant.
#include "services/ads/IAdService.h"

class BaseADHandler : public Tracked {
public:
    virtual void Init(Callback<void()> initCb) = 0;  // called once, when it is ready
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

    Signal<const std::string&, bool> adShowCbs;          // on the screen, or it could not be shown
    Signal<const std::string&, bool> adLoadedCbs;        // loaded, or it failed
    Signal<const std::string&, bool> adRewardReceiveCbs;
    Signal<const std::string&> videoAdCloseCbs, interstitialCloseCbs;

    // A line on the screen for every event, for testers.
    static void SetDebug(bool enable);
    static bool IsDebug();
    static void ToastDebug(const std::string& text);
};
