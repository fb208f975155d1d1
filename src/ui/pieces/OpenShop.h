#pragma once
// Opens the shop from anywhere, at an item: OpenShop("Gem2", "ReefPanel"). The second argument names the caller; ShopPanel ignores it.
#include <string>

#include "models/interfaces/Service.h"

struct IShopPanel : Tracked {
    virtual void OpenUI(const std::string& /*shopId*/, const std::string& /*sourcePage*/) {}
};

inline void OpenShop(const std::string& shopId, const std::string& sourcePage) { Service<IShopPanel>().OpenUI(shopId, sourcePage); }
