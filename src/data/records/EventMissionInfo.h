#pragma once
// The saved record of one mission of the sailing adventure, the aquarium, the Christmas village or the theme park.
#include "engine/data/Fields.h"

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
