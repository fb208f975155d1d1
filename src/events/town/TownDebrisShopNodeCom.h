#pragma once
// A copy of what was just bought in the town's shop. It rises from its cell, fades, and is gone.
#include "engine/scene/Object.h"

class ShopItemInfo;

class TownDebrisShopNodeCom : public Component {
    REFLECTED
public:
    void RefreshData(const ShopItemInfo& info);
};
