#pragma once
// The standing offers that give something for a video: which of them can be taken now, and the way to it. Whoever wants to send
// the player to "any video" asks here.
#include <string>

#include "models/interfaces/Service.h"

enum class eADType { VIP, Helicopter, FreeMoney, FreeBox, FreeGem, Accel, Double };

// What only the screens know.
struct IOfferPanels : Tracked {
    virtual bool IsShown(eADType) { return false; }  // a visitor or a buff that waits on the main panel now
    virtual bool Open(eADType) { return false; }     // its panel; false when there is none
};

namespace ADRewardManager {
bool CanWatchAD(eADType e);
bool GetADCanWatch(const std::string& sourcePage);  // opens the first that can be taken
bool CheckAllADCanWatch();
}  // namespace ADRewardManager
