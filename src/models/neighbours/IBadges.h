#pragma once
// Runs the badge rules after a change that their every-second look should not wait for.
#include "core/Kinds.h"
#include "models/neighbours/Neighbour.h"

struct IBadges : Tracked {
    virtual void InspectAll() {}
    virtual void InspectManager() {}
    virtual void InspectMission() {}
    virtual void InspectShop() {}
    virtual void InspectCollection() {}
    virtual void InspectTown() {}
    virtual void InspectTownReward() {}
    virtual void InspectLegoLand() {}
    virtual void InspectChristmas() {}
    virtual void InspectNetFish() {}
    virtual void InspectSailingAdventure() {}
    virtual void InspectOrder(eRedPointType) {}
    virtual void ResetData() {}
};
