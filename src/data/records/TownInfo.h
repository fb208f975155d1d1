#pragma once
// What is stored of a town.
#include "data/records/EventPassInfo.h"

struct TownBuildingInfo {
    int id = 0, lv = 0;
    float operationTime = 0;
    int piece = 0, rewardTimes = 0;
    FIELDS(id, lv, operationTime, piece, rewardTimes)
};
struct TownInfo {
    int id = 0, lv = 0;
    std::string lastLogOnTime;
    std::vector<TownBuildingInfo> buildingInfos;
    std::vector<TownPassInfo> passInfos;
    int unpaid = 0, unpaidSeconds = 0;  // what it earned while he was away, until he has taken it, and how long that took
    FIELDS(id, lv, lastLogOnTime, buildingInfos, passInfos, unpaid, unpaidSeconds)
    void InitDefault();  // id is set already
    void Sanitize();  // what a damaged record holds
};
