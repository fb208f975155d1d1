#pragma once
// Counts the player's progress in the harbour's missions.
#include "core/Kinds.h"
#include "models/interfaces/Service.h"

struct IMissions : Tracked {
    virtual void AddMissionCurrentValueByType(eMissionType, eMissionChildType, int /*ExtParam*/) {}
    virtual void UpdateMissionCurrentValueByType(eMissionType, eMissionChildType, int /*ExtParam*/, int /*value*/) {}
};

struct ITopMissions : Tracked {
    // Whether one of the missions that the player can see is finished. Updates the list of these missions first.
    virtual bool IsAnyFinished() { return false; }
};
