#pragma once
// What the town's page of the shop offers today, and what the player has bought there.
#include <vector>

#include "engine/data/Fields.h"

struct TownShopInfo {
    int TownBusinessPartnerFreeChest = 0, TownBusinessPartnerFreeCPoint = 0;
    std::vector<int> TownDebrisIndex, TownDebrisCount, TownManagerIndex, TownDebrisBuy;
    bool hasBuyBattlePass = false, resetEvent = true;
    FIELDS(TownBusinessPartnerFreeChest, TownBusinessPartnerFreeCPoint, TownDebrisIndex, TownDebrisCount, TownManagerIndex, TownDebrisBuy,
           hasBuyBattlePass, resetEvent)
    void InitDefault();
    bool Reset();
};
