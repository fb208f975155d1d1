#pragma once
// How a balance is set: one descriptor for each currency that the player model keeps.
#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"

struct Currency {
    ePropId prop;
    bool guarded = false;             // ignored while a world is being left
    const char* below = nullptr;      // a new value below 0 becomes 0, with this debug line; none: it is kept
    bool isBig = false;               // counted up by animation, or shown at once
    bool sound = false, tips = false, saves = false;
};
