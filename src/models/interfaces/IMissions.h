#pragma once
// What counts towards the player's missions.
#include "core/Kinds.h"
#include "models/interfaces/Service.h"

struct IMissions : Tracked {
    virtual void AddMissionCurrentValueByType(eMissionType, eMissionChildType, int /*ExtParam*/) {}
    virtual void UpdateMissionCurrentValueByType(eMissionType, eMissionChildType, int /*ExtParam*/, int /*value*/) {}
};

struct ITopMissions : Tracked {
    virtual bool IsAnyFinished() { return false; }  // of those shown at the top, chosen anew
};
