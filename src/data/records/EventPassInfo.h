#pragma once
// What is stored of a level of any event world's pass.
#include "engine/data/Fields.h"

struct AquariumPassInfo {
    int passLv = 0;
    bool freePassGet = false, payPassGet = false;
    FIELDS(passLv, freePassGet, payPassGet)
    void InitDefault();
};
using LegoLandPassInfo = AquariumPassInfo;
using TownPassInfo = AquariumPassInfo;
