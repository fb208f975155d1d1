#pragma once
// Ads between two screens. While no service shows any, none comes.
#include "models/interfaces/Service.h"

struct IInterstitials : Tracked {
    virtual void TryShowInterstitialAD() {}    // when it is time for one
    virtual void ForceShowInterstitialAD() {}  // for who has just taken something for nothing
};
