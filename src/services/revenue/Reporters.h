#pragma once
// The forms in which one piece of revenue is reported. The first that fails keeps it from those after it.
#include <functional>
#include <string>
#include <vector>

#include "services/ads/IAdService.h"
#include "services/revenue/RevenueKinds.h"

struct AdRevenue {
    AdInfo info;
    std::string format;
    bool fromMax = true;  // the advertising service counted it itself
    std::string adScene;
};

namespace Reporters {
using OfAd = void (*)(const AdRevenue&);
using OfPurchase = void (*)(const PurchaseInfo&);
const std::vector<OfAd>& ForAds();
const std::vector<OfPurchase>& ForPurchases();
void CloneOfAd(const AdRevenue& ad);  // one more of the same, while the remote configuration wants it
}  // namespace Reporters
