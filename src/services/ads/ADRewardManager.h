#pragma once
// Finds and opens offers that give something for a video: VIPs, buffs, free coins, and the shop's gifts. Use it to lead the player to any video.
#include <string>

#include "models/interfaces/Service.h"

enum class eADType { VIP, Helicopter, FreeMoney, FreeBox, FreeGem, Accel, Double };

// Gives ADRewardManager access to the offers' panels.
struct IOfferPanels : Tracked {
    virtual bool IsShown(eADType) { return false; }  // whether the main panel shows this VIP or buff
    virtual bool Open(eADType) { return false; }     // opens the offer's panel; false if there is none
};

namespace ADRewardManager {
bool CanWatchAD(eADType e);
bool GetADCanWatch(const std::string& sourcePage);  // opens the first available offer; false if nothing was opened
bool CheckAllADCanWatch();
}  // namespace ADRewardManager
