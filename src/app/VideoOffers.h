#pragma once
// The offers of videos in the harbour: the VIP's gift, the helicopter, free coins and buffs.
#include "services/ads/ADRewardManager.h"

struct VideoOffers : IOfferPanels {
    bool IsShown(eADType type) override;
    bool Open(eADType type) override;
};
