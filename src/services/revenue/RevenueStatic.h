#pragma once
// Tells every measuring service what a film or a purchase has earned, each in its own form. Films earn little: their sum is kept
// in the player's record, and goes out as one event once it has reached a threshold.
#include "engine/scene/Ref.h"

class EventArgs;

class RevenueStatic : public Tracked {
public:
    static void Init();  // once; it listens as long as the game runs
    static void OnDispose();  // no more

private:
    void AddEvent();
    void OnGameRevenue(const EventArgs& args);
    bool isOver_ = false;
};
