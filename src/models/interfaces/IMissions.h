#pragma once
// Progress of the player's missions.
#include "core/Kinds.h"
#include "models/interfaces/Service.h"

struct IMissions : Tracked {
    virtual void AddMissionCurrentValueByType(eMissionType, eMissionChildType, int /*ExtParam*/) {}
    virtual void UpdateMissionCurrentValueByType(eMissionType, eMissionChildType, int /*ExtParam*/, int /*value*/) {}
};

struct ITopMissions : Tracked {
    // Whether one of the missions at the top of the screen is finished. Updates their selection first.
    virtual bool IsAnyFinished() { return false; }
};
