#pragma once
// The badges. They update automatically once a second and after each save, except those of missions, the recipe book and orders: call these
// functions after a change.
#include "core/Kinds.h"
#include "models/interfaces/Service.h"

struct IBadges : Tracked {
    virtual void InspectAll() {}
    virtual void InspectMission() {}
    virtual void InspectCollection() {}
    virtual void InspectOrder(eRedPointType) {}
    virtual void ResetData() {}
};
