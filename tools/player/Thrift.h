#pragma once
#include "events/shared/EventBuildingModel.h"

// A level is worth it while the next building that could open costs ten times as much.
inline bool IsCheap(const EventBuildingModel& building, const auto& all) {
    for (const auto& next : all)
        if (!next->IsUnlock() && next->GetExtraBoolInfo()) return building.GetCurrentLvUpCost() * BigInteger(10) < next->GetUnlockCost();
    return true;
}
