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
class TownTransportCom;

class TownBuildingCom : public Component, public IOnClick, public InRing<TownBuildingModel> {
    REFLECTED
public:
    static constexpr int WorkerCount = 15;  // who comes by bus, and as many by ship
    void Initialize(TownBuildingModel& model, GameObject& looks);
    void Update() override;
    void OnClick() override;  // opens its panel, or builds it

    // ---- its visitors
    int InBuildingVisitor() const { return inBuildingVisitor_; }  // who wait at the door
    void SetInBuildingVisitor(int count);
    Signal<> onVisitorReduce;                                     // one has left, so the others move up
    Vector3 GetEnterPosition() const;
    bool HasQueue() const;                                        // else they wait inside
    Vector3 GetIdlePosition() const;                              // inside
    bool GetIdlePosition(int index, Vector3& place) const;        // in the queue, from 1; false: it is longer than the street
    void Shake();

    GameObject* GetCurrentTarget() override { return Object(); }
    TownBuildingModel* GetData() override { return model_.Get(); }

private:
    void UpdateAppearance();
    void UpdateUnlockSign();
    void Open();
    void Register(TownTransportCom& transport);
    Routine WaitAddMarketTime();
    void ShowReward();
    void OnStarChanged();
    GameObject* Main() const;  // the part that bounces
    Ref<GameObject> buildingEnter, idlePosition, unlockSign;
    Ref<ManagerPeopleCom> managerPeople;
    Ref<GridLayoutGroup3DCom> queue_;
    Ref<TownBuildingModel> model_;
    Ref<GameObject> looks_;
    TimeCounterBubbleInfo bubbleInfo_, moneyBubbleInfo_;
    float roof = 1;  // how high it reaches, beside the greatest
    int lv_ = 0, inBuildingVisitor_ = 0;
    bool isOpen_ = false;
};
