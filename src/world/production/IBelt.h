#pragma once
// A belt whose slots crates wait for.
#include "engine/Math.h"

class EmptyCasesCom;

struct IBelt {
    virtual void Init() = 0;                             // a second call does nothing
    virtual EmptyCasesCom* GetEmptyByPos(float pos) = 0;  // the slot nearest to a place on the way; none while the belt is too short for one
    virtual float GetEnterPos(Vector3 nowPosition) = 0;   // where the way passes nearest, from 0 to 1

protected:
    ~IBelt() = default;
};
