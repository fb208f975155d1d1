#pragma once
// How the player's model changes a balance: one description for each currency.
#include <optional>

#include "core/Events.h"
#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"

struct Currency {
    ePropId prop;
    bool guarded = false;  // changes are ignored while a world is being left
    // Debug message for a new value below 0, which then becomes 0. Null: negative values are allowed.
    const char* below = nullptr;
    // Event for changes without animation, if it isn't OnCurrencyChange.
    std::optional<Events> plain;
    void (*stored)(ePropId prop, const BigInteger& before) = nullptr;  // called with the old balance before any event is sent
    bool sound = false, tips = false, saves = false;
};
