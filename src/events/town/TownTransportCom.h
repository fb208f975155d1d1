#pragma once
// Brings people into the town: the bus from the start, the ship once the service centre has grown. Each trip brings one of each house's
// people; they walk there, wait at the door for a moment, and go home.
#include "core/TimeCounter.h"
#include "engine/time/Routine.h"
#include "engine/tween/Tween.h"
#include "events/shared/TravelGroups.h"
#include "events/shared/Visits.h"
#include "world/logistics/WorkerBaseCom.h"

class TownBuildingCom;

class TownResident : public WorkerBaseCom {
    LISTED
public:
    void SetBuilding(TownBuildingCom& home) { home_ = &home; }
    bool Visit(Vector3 from, ITownPointProvider& transport);  // false while he is still on his way
    void Stand(Vector3 place);                                // in the queue

private:
    struct Outing;
    Ref<TownBuildingCom> home_;
    bool isOut_ = false, isKnown_ = false;
    Vector3 place_{0, 0, 0};
};

class TownTransportCom : public Component, public ITownPointProvider {
    LISTED
public:
    void Awake() override;
    void Update() override;
    void Invite(TownBuildingCom& building, int count);  // its people come along from now on, one with each round
    void Register(TownResident& who, int round) { rounds_.Join(who, size_t(round)); }
    void Unregister(TownResident& who) { rounds_.Leave(who); }
    Vector3 GetEnterPoint() override { return enter_; }
    Vector3 GetExitPoint() override { return exit_; }
    Vector3 GetEndPoint() override { return end_; }

protected:
    virtual bool IsOpen() const { return true; }
    virtual Vector3 Stop() const { return Object()->Position(); }  // where people get off
    virtual void DriveAway() {}
    void SetTimes(float period, float first) { timer_ = TimeCounter(period, period - first); }
    Ease ease_ = Ease::Linear;

private:
    void Move();
    Routine VisitorOut();
    Ref<GameObject> enterPoint, exitPoint, endPoint, movePathRoot, resident;
    Vector3 enter_{0, 0, 0}, exit_{0, 0, 0}, end_{0, 0, 0};
    std::vector<Vector3> way_;
    TravelGroups<TownResident> rounds_;  // who comes with which trip
    TimeCounter timer_;
    Tween trip_;
    Routine out_;
};

class TownBusCom : public TownTransportCom {
    LISTED
public:
    TownBusCom() { SetTimes(12, 0), ease_ = Ease::InOutSine; }

private:
    void DriveAway() override;
};

class TownShipCom : public TownTransportCom {
    LISTED
public:
    TownShipCom() { SetTimes(15, 14); }

private:
    bool IsOpen() const override;
    Vector3 Stop() const override;
    void DriveAway() override;
    Ref<GameObject> startPoint;
};
