#pragma once
// How far the tutorials are, and the few that models move on.
#include "models/neighbours/Neighbour.h"

struct ITutorials : Tracked {
    virtual bool HasFinishNewerTutorial() { return true; }
    virtual bool HasFinishConveyorTutorial() { return true; }
    virtual bool HasFinishShopTutorial() { return true; }
    virtual bool HasFinishOrderTutorial() { return true; }
    virtual bool HasFinishResantTutorial() { return true; }
    virtual bool HasFinishTownTutorial() { return true; }
    virtual bool HasFinishVipAdTutorial() { return true; }
    virtual void FinishConveyorTutorial() {}  // for players who are past it without having seen it
    virtual int StartedEventTutorials() { return 0; }  // of sailing adventure, Christmas, aquarium and theme park
    virtual bool IsPanelOpen() { return false; }
};
