#pragma once
// Revenue as the trackers take it.
#include <string>

struct AdIlrd {  // of one or more films
    double amount = 0;
    std::string currency, mediation, network, adScene, adType, adUnitId, adPlacementId, countryCode;
};

struct IAPEventInfo {
    std::string Currency;
    double Revenue = 0;
    std::string ProductId;
    bool IsSubscription = false;
    const char* GetIapTypeName() const { return IsSubscription ? "subs" : "inapp"; }
};
