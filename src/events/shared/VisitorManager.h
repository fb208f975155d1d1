#pragma once
// Sends guests out in groups, one group after another: each building has a few guests in every group, so that all are visited all the time.
#include "core/TimeCounter.h"
#include "engine/time/Routine.h"
#include "events/shared/TravelGroups.h"

class VisitorCom;

struct IVisitorRegister {
    virtual void Register(VisitorCom& visitor, int index) = 0;
    virtual void Unregister(VisitorCom& visitor) = 0;

protected:
    ~IVisitorRegister() = default;
};

class VisitorManager : public Component, public IVisitorRegister {
    REFLECTED
public:
    void Register(VisitorCom& visitor, int index) override;  // he joins that group
    void Unregister(VisitorCom& visitor) override;
    void GenerateResident();          // the next group, from the start points and back to them
    void GenerateAt(std::vector<Vector3> doors);  // the next group gets off there, and ends where its buildings say
    void SetTimeSpeed(float speed) { timeSpeed_ = speed; }
    void Awake() override;
    void Update() override;

private:
    Routine Send(TravelGroups<VisitorCom>::Group group, std::vector<Vector3> doors, bool returns);
    Ref<GameObject> visitStartPosRoot;
    float every_ = 10, elapsed_ = 8;  // seconds between two groups, and those of the first one that have passed already
    float apart_ = 0.5f;              // between two guests of a group
    TimeCounter timer_;
    float timeSpeed_ = 1;
    TravelGroups<VisitorCom> groups_;
};
