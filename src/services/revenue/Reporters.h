#pragma once
// ForAds() and ForPurchases() list the functions that report revenue to the tracking services. If a function throws, the ones after it aren't called.
#include <functional>
#include <string>
#include <vector>

#include "services/ads/IAdService.h"
#include "services/revenue/RevenueKinds.h"

struct AdRevenue {
    AdInfo info;
    std::string format;
    bool fromMax = true;  // selects the value of "report_from" in the reports; at present always true
    std::string adScene;
};

namespace Reporters {
using AdReporter = void (*)(const AdRevenue&);
using PurchaseReporter = void (*)(const PurchaseInfo&);
const std::vector<AdReporter>& ForAds();
const std::vector<PurchaseReporter>& ForPurchases();
void CloneOfAd(const AdRevenue& ad);  // reports the ad again; the remote configuration can switch this off
}  // namespace Reporters
