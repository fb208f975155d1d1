#pragma once
// How the player's model changes the balance of a currency.
#include <optional>

#include "core/Events.h"
#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"

struct Currency {
    ePropId prop;
    bool guarded = false;  // changes are ignored while another world or chapter is loading
    // Debug message for a new value below 0, which then becomes 0. Null: negative values aren't corrected.
    const char* below = nullptr;
    // Event for changes without animation. If it is empty, OnCurrencyChange is sent.
    std::optional<Events> plain;
    void (*stored)(ePropId prop, const BigInteger& before) = nullptr;  // called with the old balance, before the balance's event is sent
    bool sound = false;
    bool unlocks = false;  // pays for things in the world, so each change updates the marker at the next thing that can be unlocked
    bool saves = false;
};
