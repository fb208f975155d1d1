#pragma once
// A ride in the park: a wrapped present while it is locked, then the look of its level. Guests pay at its gate, wait for two seconds until
// more have come, ride together, and go on. A tap opens its sheet.
#include "engine/physics/Collider.h"
#include "engine/time/Routine.h"
#include "events/shared/EventBuildingModel.h"
#include "events/shared/Visits.h"
#include "world/presentation/TargetRing.h"

class ClipPlayer;
class LegoLandMachineModel;
class VisitorCom;

class LegoMachineBaseCom : public Component, public IOnClick, public IVisitorDataProvider, public ITownPointProvider, public InRing<EventBuildingModel> {
    LISTED
public:
    virtual void Initialize(LegoLandMachineModel& model);
    LegoLandMachineModel& Model() const { return *model_; }
    GameObject* GetManager() const;
    void OnClick() override;

    VisitorData* GetVisitorData() override { return place_.get(); }  // all share it
    void RecycleVisitorData(VisitorData&) override {}
    BigInteger VisitWorth() override;
    Vector3 GetEnterPoint() override;
    Vector3 GetExitPoint() override;
    Vector3 GetEndPoint() override;

    GameObject* GetCurrentTarget() override { return Object(); }
    EventBuildingModel* GetData() override;

protected:
    using Guests = std::vector<Ref<VisitorCom>>;
    virtual void AddVisitorToQueue(VisitorCom& visitor);
    virtual void AddVisitorToSeat();
    virtual void OnAppearanceChanged(int level);  // another look; whoever rides gets off
    void ShowLook(int level);                     // and finds its seats
    void LetOff(VisitorCom& visitor);             // at the exit; he walks on by himself
    GameObject* Look(int level) const;            // none for 0
    Guests queue_, riders_;
    std::vector<Ref<GameObject>> seats_;

private:
    void OnEnterBuilding(VisitorCom& visitor);
    void Show();
    void UpdateUnlockTipsState();
    Routine Ride();  // as long as guests wait
    Routine ReleaseVisitor();
    Ref<LegoLandMachineModel> model_;
    std::unique_ptr<VisitorData> place_;
    Ref<GameObject> home_;  // of its guests
    Routine riding_;
    int shown_ = -1;
    bool hasGuests_ = false;
};

// Its riders take the last seat first.
class LegoRollerMachineCom : public LegoMachineBaseCom {
    LISTED
protected:
    void OnAppearanceChanged(int level) override;
};

// Its third look flies to the stars, and its riders sit inside.
class LegoSpaceShipMachineCom : public LegoMachineBaseCom {
    LISTED
protected:
    void AddVisitorToSeat() override;

private:
    Routine Hide();
};
