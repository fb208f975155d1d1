#pragma once
// The way into the shop from anywhere: OpenShop("Gem2", "ReefPanel").
#include <string>

#include "models/interfaces/Service.h"

struct IShopPanel : Tracked {
    virtual void OpenUI(const std::string& /*shopId*/, const std::string& /*sourcePage*/) {}
};

inline void OpenShop(const std::string& shopId, const std::string& sourcePage) { Service<IShopPanel>().OpenUI(shopId, sourcePage); }
