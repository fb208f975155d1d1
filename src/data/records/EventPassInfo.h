#pragma once
// The saved record of one level of the pass of the aquarium, the theme park or a town.
#include "engine/data/Fields.h"

struct AquariumPassInfo {
    int passLv = 0;
    bool freePassGet = false, payPassGet = false;
    FIELDS(passLv, freePassGet, payPassGet)
    void InitDefault();
};
using LegoLandPassInfo = AquariumPassInfo;
using TownPassInfo = AquariumPassInfo;
