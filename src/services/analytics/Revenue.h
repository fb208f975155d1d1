#pragma once
// Revenue of ads and purchases, in the form that the tracking services need.
#include <string>

struct AdIlrd {  // revenue of one or more ads
    double amount = 0;
    std::string currency, mediation, network, adScene, adType, adUnitId, adPlacementId, countryCode;
};

struct IAPEventInfo {
    enum class IAPType { InApp, Subs, Unknown };
    std::string Currency;
    double Revenue = 0;
    std::string ProductId;
    IAPType IapType = IAPType::InApp;
    static const char* GetIapTypeName(IAPType type) { return type == IAPType::InApp ? "inapp" : type == IAPType::Subs ? "subs" : "unknown"; }
};
