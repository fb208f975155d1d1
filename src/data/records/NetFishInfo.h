#pragma once
// The saved record of net fishing.
#include "engine/data/Fields.h"

struct NetFishRecordInfo {
    int id = 0, caught = 0;
    FIELDS(id, caught)
};
struct NetFishInfo {
    std::vector<NetFishRecordInfo> records, highestRecords;  // for each fish: the catch of all rounds, and the largest catch in one round
    std::vector<int> fishCollectRewardList;
    int timeLevel = 0, fishGenerateLv = 0, fishingSpeedLv = 0, pearlValueLv = 0, pearl = 0, ticket = 0, luckBubbleShowTimes = 0;
    std::string lastPearlOysterTime;
    bool resetEvent = true;
    bool isRoundOpen = false;  // the ticket is paid, and the catch isn't counted yet
    FIELDS(records, highestRecords, fishCollectRewardList, timeLevel, fishGenerateLv, fishingSpeedLv, pearlValueLv, pearl, ticket,
           luckBubbleShowTimes, lastPearlOysterTime, resetEvent, isRoundOpen)
    void InitDefault();
    void Reset();
};
