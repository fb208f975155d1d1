#pragma once
// What is shown during the cycle of each kind of machine: a few steps, each at a share of the cycle. It has no effect on the rules.
#include <vector>

#include "core/Kinds.h"
#include "engine/Math.h"

struct WorkStep {
    enum Kind {
        Worker,     // the worker repeats a clip, with a tool in the hand
        Machine,    // the machine plays one of its own clips
        Food,       // state of the food on the board: "half", "cut" or "ice"; "" is the whole catch
        Effect,     // starts an effect; "" ends it
        RightHand,  // puts a tool into the hand without changing the worker's clip; "" removes it
        LeftHand,
        Crate,  // the finished crate appears; without this step, shortly before the end
    } kind;
    const char* what;
    float at = 0;
    const char* tool = "";
    Vector3 place{0, 0, 0};  // of the effect, local to the machine
};

Vector3 OverTheGrill();
// The steps for appearance levels 1 to 6. A machine's way of working changes with every second level; for some levels a manager has a
// different one. The catch is on the board at the beginning, and the finished crate appears at the end, without a step for them.
const std::vector<WorkStep>& WorkOf(SeafoodType seafood, int appearanceLevel, bool isManager);
