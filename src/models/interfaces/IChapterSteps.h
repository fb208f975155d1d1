#pragma once
#include "models/interfaces/Service.h"

// Steps that prepare a chapter's scene, in the order in which they run.
struct IChapterSteps : Tracked {
    virtual void StartOrders() {}
    virtual void StartMergeGems() {}
    virtual void CountRevenue() {}
    virtual void PlaceManagers() {}
    virtual void BuildRooms() {}
    virtual void AddNewerTutorial() {}
};
