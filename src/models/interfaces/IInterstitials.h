#pragma once
// Interstitials. These functions do nothing until GameADManager has started.
#include "models/interfaces/Service.h"

struct IInterstitials : Tracked {
    virtual void TryShowInterstitialAD() {}    // announces an interstitial if one is due and loaded
    virtual void ForceShowInterstitialAD() {}  // call it when the player takes free coins without a video
};
