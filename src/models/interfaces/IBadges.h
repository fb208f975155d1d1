#pragma once
// Badges look by themselves, once a second and after each save. Only what else these rules do is asked for: missions and the
// collection book tell of what is new, and orders say which badge they want.
#include "core/Kinds.h"
#include "models/interfaces/Service.h"

struct IBadges : Tracked {
    virtual void InspectAll() {}
    virtual void InspectMission() {}
    virtual void InspectCollection() {}
    virtual void InspectOrder(eRedPointType) {}
    virtual void ResetData() {}
};
