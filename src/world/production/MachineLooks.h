#pragma once
// How a cycle looks at each kind of machine: a few steps, each at its part of the cycle. Nothing of this takes part in the rules.
#include <vector>

#include "core/Kinds.h"
#include "engine/Math.h"

struct WorkStep {
    enum Kind {
        Worker,   // plays a clip, again and again, with a tool in his hand
        Machine,  // plays one of its own clips
        Food,     // lies on the board: the catch, "cut", or "ice" around it
        Effect,   // flies from now on; "" ends it
        RightHand,  // he holds this from now on, and goes on with what he does; "" puts it away
        LeftHand,
        Crate,    // what was made stands there, shortly before the end unless this says when
    } kind;
    const char* what;
    float at = 0;
    const char* tool = "";
    Vector3 place{0, 0, 0};  // of the effect, within the machine
};

Vector3 OverTheGrill();
// Appearance levels 1 to 6; a machine changes its ways in three steps. A manager has ways of his own at some.
// No step is needed for the catch that lies on the board as the cycle begins, nor for the crate that stands there in the end.
const std::vector<WorkStep>& WorkOf(SeafoodType seafood, int appearanceLevel, bool isManager);
