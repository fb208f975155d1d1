#pragma once
// What is stored of the tasks and of the pass that event worlds have.
#include "engine/data/Fields.h"

// A mission of any event world.
struct SailingMissionInfo {
    int id = 0;
    std::string currentProgress;
    bool getReward = false;
    FIELDS(id, currentProgress, getReward)
    void InitDefault();
    void Refresh();
};
struct AquariumMissionInfo : SailingMissionInfo {};
struct ChristmasMissionInfo : SailingMissionInfo {};
struct LegoLandMissionInfo : SailingMissionInfo {};

// A level of any event pass.
struct AquariumPassInfo {
    int passLv = 0;
    bool freePassGet = false, payPassGet = false;
    FIELDS(passLv, freePassGet, payPassGet)
    void InitDefault();
};
using LegoLandPassInfo = AquariumPassInfo;
using TownPassInfo = AquariumPassInfo;
