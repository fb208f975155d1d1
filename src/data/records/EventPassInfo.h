#pragma once
// The saved record of one level of a pass. All event worlds share it.
#include "engine/data/Fields.h"

struct AquariumPassInfo {
    int passLv = 0;
    bool freePassGet = false, payPassGet = false;
    FIELDS(passLv, freePassGet, payPassGet)
    void InitDefault();
};
using LegoLandPassInfo = AquariumPassInfo;
using TownPassInfo = AquariumPassInfo;
