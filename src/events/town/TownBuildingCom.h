#pragma once
// A house of the town as it stands there: its lot or itself, the sign that it can be built, its manager, what lies in its till, and the
// people who wait at its door.
#include "engine/physics/Collider.h"
#include "engine/time/Routine.h"
#include "events/town/TownBuildingModel.h"
#include "world/presentation/BubbleRequests.h"
#include "world/presentation/TargetRing.h"

class GridLayoutGroup3DCom;
class ManagerPeopleCom;
class TownResident;

class TownBuildingCom : public Component, public IOnClick, public InRing<TownBuildingModel> {
    LISTED
public:
    static constexpr int WorkerCount = 15;  // who comes by bus, and as many by ship
    void Initialize(TownBuildingModel& model, GameObject& looks);
    void Update() override;
    void OnClick() override;  // opens its panel, or builds it

    // ---- its visitors
    Vector3 GetEnterPosition() const;
    void EnterQueue(TownResident& visitor);
    void LeaveQueue(TownResident& visitor);   // the others move up

    GameObject* GetCurrentTarget() override { return Object(); }
    TownBuildingModel* GetData() override { return model_.Get(); }

private:
    void UpdateAppearance();
    void UpdateUnlockSign();
    void Open();
    Routine AskForTimer();
    void ShowReward();
    void SendToPlaces();
    GameObject* Main() const;  // the part that bounces
    Ref<GameObject> buildingEnter, idlePosition, unlockSign;
    Ref<ManagerPeopleCom> managerPeople;
    Ref<GridLayoutGroup3DCom> queue_;
    Ref<TownBuildingModel> model_;
    Ref<GameObject> looks_;
    TimeCounterBubbleInfo timer_, coins_;
    std::vector<Ref<TownResident>> waiting_;
    int lv_ = 0;
    bool isOpen_ = false;
};
