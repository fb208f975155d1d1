#pragma once
// A copy of the item that was just bought in the town's shop. It rises, fades and is destroyed.
#include "engine/scene/Object.h"

class ShopItemInfo;

class TownDebrisShopNodeCom : public Component {
    REFLECTED
public:
    void RefreshData(const ShopItemInfo& info);
};
