#pragma once
// Reports the revenue of ads and purchases to the tracking services. The sum of the ads' revenue is also kept in the player's record, and
// reported as one event when it reaches a threshold.
#include "engine/scene/Ref.h"

class EventArgs;

class RevenueStatic : public Tracked {
public:
    static void Init();       // call it once; revenue is then reported until OnDispose()
    static void OnDispose();  // stops reporting revenue

private:
    void AddEvent();
    void OnGameRevenue(const EventArgs& args);
    bool isOver_ = false;
};
