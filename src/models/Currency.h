#pragma once
// How a balance is set: one descriptor for each currency that the player model keeps.
#include <optional>

#include "core/Events.h"
#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"

struct Currency {
    ePropId prop;
    bool guarded = false;         // ignored while a world is being left
    const char* below = nullptr;  // a new value below 0 becomes 0, with this debug line; none: it is kept
    std::optional<Events> plain;  // what tells of a change without animation, where OnCurrencyChange doesn't
    void (*stored)(ePropId prop, const BigInteger& before) = nullptr;  // who hears of it ahead of all others
    bool sound = false, tips = false, saves = false;
};
