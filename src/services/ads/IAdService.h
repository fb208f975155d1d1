#pragma once
// The service that delivers ads. Call Load() before Show(); OnAdEvent reports what happens to the ad. This default implementation never
// loads anything.
#include "engine/time/Callback.h"
#include "models/interfaces/Service.h"

enum class AdFormat { Interstitial, Rewarded, Banner };
enum class eBannerADPosition { Top, Bottom };

struct AdInfo {
    std::string AdUnitId, NetworkName, NetworkPlacement, DspName;
    double Revenue = 0;  // in US dollars
    std::string RevenuePrecision;
};

struct AdEvent {
    enum class Kind { Loaded, LoadFailed, Displayed, DisplayFailed, Clicked, RewardReceived, Hidden, RevenuePaid };
    Kind kind;
    AdFormat format;
    AdInfo info;
    std::string code;  // reason for a failure
    int networkCode = 0;
};

struct IAdService : Tracked {
    virtual void Start(const std::string& /*key*/) {}
    virtual bool IsStarted() { return false; }
    virtual void SetHasUserConsent(bool) {}
    virtual void Load(AdFormat, const std::string& /*unitId*/) {}
    virtual bool IsLoaded(AdFormat, const std::string& /*unitId*/) { return false; }
    virtual void Show(AdFormat, const std::string& /*unitId*/) {}
    virtual void ShowBanner(const std::string& /*unitId*/, eBannerADPosition) {}  // stays until CloseBanner()
    virtual void CloseBanner(const std::string& /*unitId*/) {}
    virtual std::string CountryCode() { return ""; }

    Signal<> Started;
    Signal<const AdEvent&> OnAdEvent;
};
