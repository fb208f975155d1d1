#pragma once
// A belt with slots for crates.
#include "engine/Math.h"

class EmptyCasesCom;

struct IBelt {
    virtual void Init() = 0;                             // only the first call has an effect
    virtual EmptyCasesCom* GetEmptyByPos(float pos) = 0;  // the slot nearest to this position in metres; null without slots
    virtual float GetEnterPos(Vector3 nowPosition) = 0;   // nearest point of the belt, as a share of its length

protected:
    ~IBelt() = default;
};
