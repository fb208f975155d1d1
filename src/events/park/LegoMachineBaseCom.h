#pragma once
// A ride in the park: a wrapped present while it is locked, then the look of its level. Guests pay at its gate, wait for two seconds until
// more have come, ride together, and go on. A tap opens its sheet.
#include "engine/physics/Collider.h"
#include "engine/time/Routine.h"
#include "events/shared/EventBuildingModel.h"
#include "events/shared/Visits.h"
#include "world/presentation/TargetRing.h"

class LegoLandMachineModel;
class VisitorCom;

class LegoMachineBaseCom : public Component, public IOnClick, public IVisitorDataProvider, public ITownPointProvider, public InRing<EventBuildingModel> {
    REFLECTED
public:
    virtual void Initialize(LegoLandMachineModel& machineModel);
    LegoLandMachineModel& MachineModel() const { return *machineModel_; }
    int CurrentAppearance() const;
    GameObject* GetManager() const;
    void OnClick() override;
    void LetOff(VisitorCom& visitor);  // at the exit; he walks on by himself

    VisitorData* GetVisitorData() override { return DirectionData.get(); }  // all share it
    void RecycleVisitorData(VisitorData&) override {}
    BigInteger VisitWorth() override;
    Vector3 GetEnterPoint() override;
    Vector3 GetExitPoint() override;
    Vector3 NextEnterPoint() override;
    Vector3 NextExitPoint() override;
    Vector3 GetEndPoint() override;

    GameObject* GetCurrentTarget() override { return Object(); }
    EventBuildingModel* GetData() override;

protected:
    virtual void AddVisitorToQueue(VisitorCom& visitor);
    virtual void AddVisitorToSeat();
    virtual void OnAppearanceChanged(int currentAppearanceLevel);  // another look; whoever rides gets off
    void ShowLook(int level);                                      // and finds its seats
    GameObject* Look(int level) const;                             // none for 0
    std::vector<Ref<VisitorCom>> VisitorQueue, VisitorPlaying;     // who waits, and who rides
    std::vector<Ref<GameObject>> AllSeats;

private:
    void OnEnterBuilding(VisitorCom& visitor);
    void OnMachineLevelChanged();
    void UpdateUnlockTipsState();
    Routine AnimationPlaySimulate();  // ride after ride, as long as guests wait
    Routine PlayMachineAnimation();
    Routine ReleaseVisitor();
    Ref<LegoLandMachineModel> machineModel_;
    std::unique_ptr<VisitorData> DirectionData;
    Ref<GameObject> home_;  // of its guests
    Routine riding_;
    bool _visitorRegister = false;
    int came_ = 0, left_ = 0;  // guests so far
};

// Its riders take the last seat first.
class LegoRollerMachineCom : public LegoMachineBaseCom {
    REFLECTED
protected:
    void OnAppearanceChanged(int currentAppearanceLevel) override;
};

// Its third look flies to the stars, and its riders sit inside.
class LegoSpaceShipMachineCom : public LegoMachineBaseCom {
    REFLECTED
protected:
    void AddVisitorToSeat() override;

private:
    void HideRiders();
    Routine AfterAction(float time, Callback<void()> callBack);
};
