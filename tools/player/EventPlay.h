#pragma once
// What the robot does in the same way in the aquarium and in the theme park.
#include "Robot.h"
#include "engine/ui/Widget.h"
#include "events/shared/BattlePass.h"
#include "events/shared/EventBuildingModel.h"

// Whether the next level of `building` costs less than a tenth of what the next building costs. The next building is the first locked one
// for which only coins can be missing. Returns true if there is none.
inline bool IsCheap(const EventBuildingModel& building, const auto& all) {
    for (const auto& next : all)
        if (!next->IsUnlock() && next->GetExtraBoolInfo()) return building.GetCurrentLvUpCost() * BigInteger(10) < next->GetUnlockCost();
    return true;
}

// Taps a finished mission, or the pass if a gift can be claimed. If the mission is hidden because the strip is folded, only unfolds the
// strip. Returns false if there is nothing to tap and nothing to wait for.
inline bool ClaimInStrip(Robot& robot, const std::string& topPanel, const BattlePass& pass) {
    if (robot.Find(topPanel + "/Top/Currency/FlyingMission")) return true;  // a finished mission flies over the strip for a moment
    const std::string strip = topPanel + "/Top/Currency/BattlePass/";
    for (const char* row : {"Row1", "Row2", "Row3"}) {
        std::string mission = strip + "TaskMask/Tasks/" + row;
        if (!robot.Find(mission + "/Get")) continue;
        bool isSeen = robot.Need(strip + "TaskMask").Rect()->ContainsWorld(robot.Need(mission).Position());
        if (robot.TapIfFree(isSeen ? mission : strip + "DropBtn")) return true;
    }
    return pass.CanClickClaim() && robot.TapIfFree(strip + "BattlePassBtn");
}
