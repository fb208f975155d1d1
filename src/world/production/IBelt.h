#pragma once
// A belt with slots for crates.
#include "engine/Math.h"

class EmptyCasesCom;

struct IBelt {
    virtual void Init() = 0;                             // only the first call has an effect
    virtual EmptyCasesCom* GetEmptyByPos(float pos) = 0;  // the slot nearest to this position, in metres; null if the belt is too short for slots
    virtual float GetEnterPos(Vector3 nowPosition) = 0;   // the nearest point of the belt, as a share of its length from 0 to 1

protected:
    ~IBelt() = default;
};
