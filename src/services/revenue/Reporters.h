#pragma once
// The reports for revenue, each in its own form. If one throws, the ones after it aren't sent.
#include <functional>
#include <string>
#include <vector>

#include "services/ads/IAdService.h"
#include "services/revenue/RevenueKinds.h"

struct AdRevenue {
    AdInfo info;
    std::string format;
    bool fromMax = true;  // whether the ad service counted the revenue itself
    std::string adScene;
};

namespace Reporters {
using OfAd = void (*)(const AdRevenue&);
using OfPurchase = void (*)(const PurchaseInfo&);
const std::vector<OfAd>& ForAds();
const std::vector<OfPurchase>& ForPurchases();
void CloneOfAd(const AdRevenue& ad);  // an additional report of an ad, which the remote configuration can switch on
}  // namespace Reporters
