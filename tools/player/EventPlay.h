#pragma once
// What the robot's player does alike in the aquarium and the theme park.
#include "Robot.h"
#include "engine/ui/Widget.h"
#include "events/shared/BattlePass.h"
#include "events/shared/EventBuildingModel.h"

// A level is worth it while the next building that could open costs ten times as much.
inline bool IsCheap(const EventBuildingModel& building, const auto& all) {
    for (const auto& next : all)
        if (!next->IsUnlock() && next->GetExtraBoolInfo()) return building.GetCurrentLvUpCost() * BigInteger(10) < next->GetUnlockCost();
    return true;
}

// A mission that is done, or the pass when a gift waits there. False: there is nothing to claim. A folded strip is opened first.
inline bool ClaimInStrip(Robot& robot, const std::string& topPanel, const BattlePass& pass) {
    const std::string strip = topPanel + "/Top/Currency/BattlePass/";
    for (const char* row : {"Row1", "Row2", "Row3"}) {
        std::string mission = strip + "TaskMask/Tasks/" + row;
        if (!robot.Find(mission + "/Get")) continue;
        bool isSeen = robot.Need(strip + "TaskMask").Rect()->ContainsWorld(robot.Need(mission).Position());
        if (robot.TapIfFree(isSeen ? mission : strip + "DropBtn")) return true;
    }
    return pass.CanClickClaim() && robot.TapIfFree(strip + "BattlePassBtn");
}
