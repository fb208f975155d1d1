#pragma once
// Interstitials. Without a service that shows them, these functions do nothing.
#include "models/interfaces/Service.h"

struct IInterstitials : Tracked {
    virtual void TryShowInterstitialAD() {}    // announces one if it is time for the next
    virtual void ForceShowInterstitialAD() {}  // shows one after the player has taken free coins without a video
};
