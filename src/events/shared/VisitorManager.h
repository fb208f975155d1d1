#pragma once
// Sends out one group of visitors after another. Each tank or ride that is open has visitors in every group.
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
    void Register(VisitorCom& visitor, int index) override;  // `index`: the visitor's group, from 0
    void Unregister(VisitorCom& visitor) override;
    void GenerateResident();                      // sends the next group from the start points and back
    void GenerateAt(std::vector<Vector3> doors);  // like GenerateResident(), but from `doors` to the buildings' end points
    void SetTimeSpeed(float speed) { timeSpeed_ = speed; }
    void Awake() override;
    void Update() override;

private:
    Routine Send(TravelGroups<VisitorCom>::Group group, std::vector<Vector3> doors, bool returns);
    Ref<GameObject> visitStartPosRoot;
    float every_ = 10, elapsed_ = 8;  // seconds between two groups; seconds that have already passed at the start
    float apart_ = 0.5f;              // seconds between two visitors of a group
    TimeCounter timer_;
    float timeSpeed_ = 1;
    TravelGroups<VisitorCom> groups_;
};
