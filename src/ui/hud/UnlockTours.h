#pragma once
// Leads the player to what he has just won: first to each new wharf, then to where each new manager works, a second each. One tour
// at a time; what comes meanwhile joins it.
#include <vector>

#include "engine/scene/Object.h"
#include "engine/time/Callback.h"
#include "engine/time/Routine.h"

class EventArgs;

class UnlockTours : public Tracked {
public:
    explicit UnlockTours(Callback<void(bool)> keepFingersAway);
    void Go();

private:
    void Queue(std::vector<int>& queue, const EventArgs& args);
    Routine Tour();
    static GameObject* WharfPlace(int id);
    static GameObject* ManagerPlace(int id);
    void AskForStars();
    Callback<void(bool)> keepFingersAway_;
    std::vector<int> wharves_, managers_;  // ids, oldest first
    bool isOnTheWay_ = false;
};
