#pragma once
// Badges update automatically once a second and after each save, except those of missions, the recipe book and orders: call
// InspectMission(), InspectCollection() and InspectOrder() after a change.
#include "core/Kinds.h"
#include "models/interfaces/Service.h"

struct IBadges : Tracked {
    virtual void InspectAll() {}
    virtual void InspectMission() {}
    virtual void InspectCollection() {}
    virtual void InspectOrder(eRedPointType) {}
    virtual void ResetData() {}
};
