#pragma once
// The badges. They update automatically once a second and after each save. These functions do only what isn't part of that: missions and
// the recipe book report changes, and orders choose their badge.
#include "core/Kinds.h"
#include "models/interfaces/Service.h"

struct IBadges : Tracked {
    virtual void InspectAll() {}
    virtual void InspectMission() {}
    virtual void InspectCollection() {}
    virtual void InspectOrder(eRedPointType) {}
    virtual void ResetData() {}
};
