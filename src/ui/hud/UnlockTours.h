#pragma once
// Moves the camera to new wharves and managers, and to managers that a panel wants to show: first to the wharves, then to the managers, for
// a second each. There is one tour at a time; what is requested during a tour joins it. A world's main panel owns this object, and calls
// Go() when it becomes visible again.
#include <vector>

#include "engine/scene/Object.h"
#include "engine/time/Callback.h"
#include "engine/time/Routine.h"

class EventArgs;

class UnlockTours : public Tracked {
public:
    using Finder = GameObject* (*)(int id);  // returns null for ids that the tour skips
    UnlockTours(Callback<void(bool)> blockInput, Finder managerOf, Finder wharfOf = [](int) -> GameObject* { return nullptr; });
    void Go();

private:
    void Queue(std::vector<int>& queue, const EventArgs& args);
    Routine UnlockManagerAnim();
    static void AskForStars();
    Callback<void(bool)> blockInput_;
    Finder wharfOf_, managerOf_;
    std::vector<int> wharves_, UnlockManagerId;  // ids of what the tour will show, oldest first
    bool isRunning_ = false;
};
