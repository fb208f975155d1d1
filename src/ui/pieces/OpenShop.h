#pragma once
// The way into the shop from anywhere: OpenShop("Gem2", "ReefPanel"). While there is no shop the player is told so.
#include <string>

#include "models/neighbours/Neighbour.h"

struct IShopPanel : Tracked {
    virtual bool OpenUI(const std::string& /*shopId*/, const std::string& /*sourcePage*/) { return false; }  // false: there is none
};

void OpenShop(const std::string& shopId, const std::string& sourcePage);
