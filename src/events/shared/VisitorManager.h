#pragma once
// Sends visitors out in groups, one after another. Each building has visitors in every group, so that all buildings are visited all the time.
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
    void Register(VisitorCom& visitor, int index) override;  // adds the visitor to this group
    void Unregister(VisitorCom& visitor) override;
    void GenerateResident();                      // sends the next group from the start points and back
    void GenerateAt(std::vector<Vector3> doors);  // sends the next group from these doors to the end points of its buildings
    void SetTimeSpeed(float speed) { timeSpeed_ = speed; }
    void Awake() override;
    void Update() override;

private:
    Routine Send(TravelGroups<VisitorCom>::Group group, std::vector<Vector3> doors, bool returns);
    Ref<GameObject> visitStartPosRoot;
    float every_ = 10, elapsed_ = 8;  // seconds between two groups, and how many of them have already passed for the first one
    float apart_ = 0.5f;              // seconds between two visitors of a group
    TimeCounter timer_;
    float timeSpeed_ = 1;
    TravelGroups<VisitorCom> groups_;
};
