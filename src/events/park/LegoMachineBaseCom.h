#pragma once
// A ride in the park: a wrapped present while it is locked, then the look of its level. Visitors pay at its gate, wait, ride and walk on. A
// tap opens its sheet, or the panel that builds it.
#include "engine/time/Routine.h"
#include "events/shared/EventBuildingCom.h"

class LegoLandMachineModel;
class VisitorCom;

class LegoMachineBaseCom : public EventBuildingCom {
    REFLECTED
public:
    virtual void Initialize(LegoLandMachineModel& machineModel);
    LegoLandMachineModel& MachineModel() const { return *machineModel_; }
    int CurrentAppearance() const;
    GameObject* GetManager() const;
    void OnClick() override;
    void LetOff(VisitorCom& visitor);  // at the exit; the visitor then walks on

    VisitorData* GetVisitorData() override { return DirectionData.get(); }  // one object for all visitors
    void RecycleVisitorData(VisitorData&) override {}
    Vector3 GetEnterPoint() override;
    Vector3 GetExitPoint() override;
    Vector3 NextEnterPoint() override;
    Vector3 NextExitPoint() override;
    Vector3 GetEndPoint() override;

protected:
    virtual void AddVisitorToQueue(VisitorCom& visitor);
    virtual void AddVisitorToSeat();
    virtual void OnAppearanceChanged(int currentAppearanceLevel);  // changes the look; riders get off
    void ShowLook(int level);                                      // also finds the seats of that look
    GameObject* Look(int level) const;                             // null for level 0, and after the last look
    std::vector<Ref<VisitorCom>> VisitorQueue, VisitorPlaying;     // visitors who wait, and visitors who ride
    std::vector<Ref<GameObject>> AllSeats;

private:
    void OnEnterBuilding(VisitorCom& visitor);
    void OnMachineLevelChanged();
    void UpdateUnlockTipsState();
    Routine AnimationPlaySimulate();  // starts one ride after another while visitors wait
    Routine PlayMachineAnimation();
    Routine ReleaseVisitor();
    Ref<LegoLandMachineModel> machineModel_;
    std::unique_ptr<VisitorData> DirectionData;
    Ref<GameObject> home_;  // the parent of visitors who walk
    Routine riding_;
    bool _visitorRegister = false;
    int entered_ = 0, exited_ = 0;  // number of visitors sent to the entrance and the exit so far
};

// The roller coaster. Its riders take the last seat first.
class LegoRollerMachineCom : public LegoMachineBaseCom {
    REFLECTED
protected:
    void OnAppearanceChanged(int currentAppearanceLevel) override;
};

// The drop tower. Its third look flies to the stars with its riders inside, where they can't be seen.
class LegoSpaceShipMachineCom : public LegoMachineBaseCom {
    REFLECTED
protected:
    void AddVisitorToSeat() override;

private:
    void HideRiders();
    Routine AfterAction(float time, Callback<void()> callBack);
};
