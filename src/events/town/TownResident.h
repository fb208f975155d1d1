#pragma once
// Somebody who lives in one of the town's houses. When it is his turn, bus or ship brings him; he walks to his door, waits there for a
// moment, and goes where nobody sees him come home. Until the next time he is switched off.
#include "world/logistics/WorkerBaseCom.h"

class TownBuildingCom;
class TownTransportCom;

class TownResident : public WorkerBaseCom {
    REFLECTED
public:
    void SetBuilding(TownBuildingCom& building);
    bool IsVisiting() const { return isVisiting_; }
    void ChangeVisitorState(TownTransportCom& transport);   // gets off, to where he stands; not while he is on his way
    void EndVisit();                                        // switched off until the next one
    void Warp(Vector3 pos);

    // ---- at his house
    bool NeedWarp() const;  // it has no queue: he waits inside, where nobody walks
    void EnterBuilding();  // last in its queue
    void ExitBuilding();
    void OnPosChanged();   // somebody has left the queue
    Vector3 GetBuildingPoint() const;
    Vector3 GetBuildingEnter() const;

private:
    void UpdatePos();
    Ref<TownBuildingCom> building_;
    int queueIndex_ = 0;  // his place in the queue, from 1; 0: he isn't there
    bool isVisiting_ = false, isKnown_ = false;
};
