#pragma once
// Leads the player to what he has just won: first to each new wharf or building, then to where each new manager works, a second
// each. One tour at a time; what comes meanwhile joins it. A world's main panel has one, and lets it go when the screen is free.
#include <vector>

#include "engine/scene/Object.h"
#include "engine/time/Callback.h"
#include "engine/time/Routine.h"

class EventArgs;

class UnlockTours : public Tracked {
public:
    using Finder = GameObject* (*)(int id);  // none: it has no place to be seen at, and is left out
    UnlockTours(Callback<void(bool)> keepFingersAway, Finder managerOf, Finder wharfOf = [](int) -> GameObject* { return nullptr; });
    void Go();

private:
    void Queue(std::vector<int>& queue, const EventArgs& args);
    Routine UnlockManagerAnim();
    static void AskForStars();
    Callback<void(bool)> keepFingersAway_;
    Finder wharfOf_, managerOf_;
    std::vector<int> wharves_, UnlockManagerId;  // oldest first
    bool isOnTheWay_ = false;
};
