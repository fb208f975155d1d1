#pragma once
// Moves the camera to what the player has just got: first to each new wharf, then to each new manager's place, for a second each.
// There is one tour at a time; wharves and managers that are unlocked during a tour join it. A world's main panel owns this object, and
// calls Go() when no other panel is open.
#include <vector>

#include "engine/scene/Object.h"
#include "engine/time/Callback.h"
#include "engine/time/Routine.h"

class EventArgs;

class UnlockTours : public Tracked {
public:
    using Finder = GameObject* (*)(int id);  // returns null if there is nothing to see, which leaves the id out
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
