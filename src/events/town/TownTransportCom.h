#pragma once
// Brings residents into the town: the bus from the start, the ship after the service centre has grown. Each trip brings at most one
// resident of each house.
#include "core/TimeCounter.h"
#include "engine/time/Routine.h"
#include "engine/tween/Tween.h"
#include "events/shared/TravelGroups.h"
#include "events/shared/Visits.h"

class TownResident;

class TownTransportCom : public Component, public ITownPointProvider {
    REFLECTED
public:
    void Awake() override;
    void Update() override;
    TownResident* GetResident() const;                                                       // creates another resident
    void Register(TownResident& worker, int index) { rounds_.Join(worker, size_t(index)); }  // `index`: the resident's group, from 0
    void Unregister(TownResident& worker) { rounds_.Leave(worker); }
    void OperationVisitor(TownResident& townResident);  // puts the resident at the point where they get off
    Vector3 GetEnterPoint() override { return enter_; }
    Vector3 GetExitPoint() override { return exit_; }
    Vector3 GetEndPoint() override { return end_; }
    Vector3 InsidePosition() const;  // a point in the vehicle from which residents come out

protected:
    virtual bool IsOpen() const { return true; }
    virtual void DriveAway() {}
    void DriveTo(Vector3 place, Tweens::Axis axis);  // drives there after a pause
    void SetTimes(float period, float first) { timer_ = TimeCounter(period, period - first); }
    Ease ease_ = Ease::Linear;

private:
    void Move();
    void Foam(bool isOn);  // switches the particles behind a ship
    void GenerateResident();
    Routine VisitorOut();
    Ref<GameObject> enterPoint, exitPoint, endPoint, movePathRoot, resident;
    Vector3 enter_{0, 0, 0}, exit_{0, 0, 0}, end_{0, 0, 0};
    std::vector<Vector3> path_;
    TravelGroups<TownResident> rounds_;  // each trip brings the next group
    TimeCounter timer_;
    Routine out_;
};

class TownBusCom : public TownTransportCom {
    REFLECTED
public:
    TownBusCom() { SetTimes(12, 0), ease_ = Ease::InOutSine; }

private:
    void DriveAway() override;
};

class TownShipCom : public TownTransportCom {
    REFLECTED
public:
    TownShipCom() { SetTimes(15, 14), ease_ = Ease::OutSine; }

private:
    bool IsOpen() const override;
    void DriveAway() override;
};
