#pragma once
// What is stored of the aquarium.
#include "core/Kinds.h"
#include "data/records/EventPassInfo.h"

struct AquariumMissionInfo;

struct AquariumBuildingInfo {
    int id = 0, lv = 0;
    FIELDS(id, lv)
};
struct AquariumInfo {
    std::string aquariumMoney;
    int aquariumCrystal = 0;
    std::string heartOfSea, totalCumulativeMoney, lastLogOnTime, eventEndTime;
    int currentMapId = 0, currentPlayerIndex = 0, numberOfThrows = 0;
    std::vector<AquariumMissionInfo> missions;
    std::vector<AquariumBiologicalTypes> unlockedBiologicalTypesList;
    std::vector<AquariumBuildingInfo> buildings;
    std::vector<AquariumPassInfo> passInfos;
    bool resetEvent = true;
    int dicePlayedTimes = 0, currentMapDicePlayedTimes = 0;
    int owedSquares = 0;  // the last throw still owes them
    FIELDS(aquariumMoney, aquariumCrystal, heartOfSea, totalCumulativeMoney, lastLogOnTime, eventEndTime, currentMapId, currentPlayerIndex,
           numberOfThrows, missions, unlockedBiologicalTypesList, buildings, passInfos, resetEvent, dicePlayedTimes, currentMapDicePlayedTimes, owedSquares)
    void InitDefault();
    void FollowTables();  // which may have grown since it was stored
    void Reset();
};
