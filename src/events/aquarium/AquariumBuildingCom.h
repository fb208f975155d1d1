#pragma once
// A tank in the scene: a tent while it is closed, with its unlocked animals once it is open. Visitors pay when they enter, and a tap opens its panel.
#include "events/shared/EventBuildingCom.h"

class AquariumBuildingModel;
class AquariumModel;
class ManagerPeopleCom;
class UnlockSignCom;

class AquariumBuildingCom : public EventBuildingCom {
    REFLECTED
public:
    void Initial(AquariumModel& aquarium, AquariumBuildingModel& model, GameObject& looks);
    // `mainBuilding` receives the visitors for whom this tank has no place.
    void SetBaseVisitorDataProvider(IVisitorDataProvider& mainBuilding) { mainBuilding_ = &mainBuilding; }
    void OnClick() override;

    VisitorData* GetVisitorData() override;
    void RecycleVisitorData(VisitorData& data) override;
    Vector3 GetEnterPoint() override { return enterPos->Position(); }
    Vector3 GetExitPoint() override { return exitPos->Position(); }
    Vector3 GetEndPoint() override { return {0, 0, 0}; }

private:
    void OnBuildingUnlock();  // called by Initial() and onBound, too, so the tank may still be closed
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
    bool wasUnlocked_ = false, hasVisitors_ = false;
};
