#pragma once
// The company that shows ads, as the game sees it. It is asked to load one, then to show it, and tells what
// became of each. Nobody behind it: nothing ever loads.
#include "engine/time/Callback.h"
#include "models/interfaces/Service.h"

enum class AdFormat { Interstitial, Rewarded, Banner };
enum class eBannerADPosition { Top, Bottom };

struct AdInfo {
    std::string AdUnitId, NetworkName, NetworkPlacement, DspName;
    double Revenue = 0;  // US dollars
    std::string RevenuePrecision;
};

struct AdEvent {
    enum class Kind { Loaded, LoadFailed, Displayed, DisplayFailed, Clicked, RewardReceived, Hidden, RevenuePaid };
    Kind kind;
    AdFormat format;
    AdInfo info;
    std::string code;      // why it failed
    int networkCode = 0;
};

struct IAdService : Tracked {
    virtual void Start(const std::string& /*key*/) {}
    virtual bool IsStarted() { return false; }
    virtual void SetHasUserConsent(bool) {}
    virtual void Load(AdFormat, const std::string& /*unitId*/) {}
    virtual bool IsLoaded(AdFormat, const std::string& /*unitId*/) { return false; }
    virtual void Show(AdFormat, const std::string& /*unitId*/) {}
    virtual void ShowBanner(const std::string& /*unitId*/, eBannerADPosition) {}  // until it is closed
    virtual void CloseBanner(const std::string& /*unitId*/) {}
    virtual std::string CountryCode() { return ""; }

    Signal<> Started;
    Signal<const AdEvent&> OnAdEvent;
};
