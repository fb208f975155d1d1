#pragma once
// A hall in the scene: a tent while it is closed, a tank with its animals once it is open. Its guests pay at the door, and a tap opens its sheet.
#include "engine/physics/Collider.h"
#include "events/shared/EventBuildingModel.h"
#include "events/shared/Visits.h"
#include "world/presentation/TargetRing.h"

class AquariumBuildingModel;
class AquariumModel;
class ManagerPeopleCom;
class UnlockSignCom;

class AquariumBuildingCom : public Component, public IOnClick, public IVisitorDataProvider, public ITownPointProvider, public InRing<EventBuildingModel> {
    REFLECTED
public:
    void Initial(AquariumModel& aquarium, AquariumBuildingModel& model, GameObject& looks);
    void SetBaseVisitorDataProvider(IVisitorDataProvider& mainBuilding) { mainBuilding_ = &mainBuilding; }  // takes whom this one has no place for
    void OnClick() override;

    VisitorData* GetVisitorData() override;
    void RecycleVisitorData(VisitorData& data) override;
    BigInteger VisitWorth() override;
    Vector3 GetEnterPoint() override { return enterPos->Position(); }
    Vector3 GetExitPoint() override { return exitPos->Position(); }
    Vector3 GetEndPoint() override { return {0, 0, 0}; }

    GameObject* GetCurrentTarget() override { return Object(); }
    EventBuildingModel* GetData() override;

private:
    void OnBuildingUnlock();  // and at first
    void OnGetNewBiologic();
    void OnEnterBuilding();
    void UpdateUnlockSign();
    void UpdateUnlockFish();
    void UpdateVisitor();
    Ref<GameObject> enterPos, exitPos, visitPosRoot, animals_;
    Ref<UnlockSignCom> unlockSignCom;
    Ref<ManagerPeopleCom> manager;
    Ref<AquariumBuildingModel> model_;
    Ref<GameObject> looks_;
    Ref<IVisitorDataProvider> mainBuilding_;
    VisitPlaces places_;
    bool wasUnlocked_ = false, hasGuests_ = false;
};
