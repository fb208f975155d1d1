#pragma once
// A resident of one of the town's houses. Residents arrive by bus or ship, walk to their house, wait at its door for a moment, and leave to
// a point where nobody sees them disappear. Between two visits, the object is inactive.
#include "world/logistics/WorkerBaseCom.h"

class TownBuildingCom;
class TownTransportCom;

class TownResident : public WorkerBaseCom {
    REFLECTED
public:
    void SetBuilding(TownBuildingCom& building);
    bool IsVisiting() const { return isVisiting_; }
    // Starts a visit: the resident comes out of the vehicle to their present position, then walks to the house. Ignored during a visit.
    void ChangeVisitorState(TownTransportCom& transport);
    void EndVisit();                                       // deactivates the resident until the next visit
    void Warp(Vector3 pos);

    // ---- house
    bool NeedWarp() const;  // true if the house has no queue: the resident waits inside, where nobody can walk
    void EnterBuilding();   // joins the end of the queue
    void ExitBuilding();
    void OnPosChanged();  // another resident has left the queue
    Vector3 GetBuildingPoint() const;
    Vector3 GetBuildingEnter() const;

private:
    void UpdatePos();
    Ref<TownBuildingCom> building_;
    int queueIndex_ = 0;  // position in the queue, from 1; 0: not in it
    bool isVisiting_ = false, isKnown_ = false;
};
