#pragma once
// The offers of videos on a world's main panel: VIPs with a gift, free coins, and buffs.
#include "services/ads/ADRewardManager.h"

struct VideoOffers : IOfferPanels {
    bool IsShown(eADType type) override;
    bool Open(eADType type) override;
};
