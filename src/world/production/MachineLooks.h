#pragma once
// How a cycle looks at each kind of machine: what its worker does, with which tool, and what flies. A machine changes its looks in
// three steps. Nothing of this takes part in the rules.
#include "core/Kinds.h"
#include "engine/Math.h"

struct MachineLook {
    const char* clip;        // of the worker; repeated until the cycle is over
    const char* tool;        // in his hand; "" for none
    const char* effect;      // begins and ends with the cycle, or "" for none
    Vector3 place{0, 0, 0};  // of the effect, within the machine
};

const MachineLook& LookOf(SeafoodType seafood, int appearanceLevel);  // levels 1 to 6
