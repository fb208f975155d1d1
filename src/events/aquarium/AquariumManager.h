#pragma once
// Starts the tanks and creates their visitors. It is also the main building, the bowl in the middle, for visitors who found no place in their tank.
#include "events/shared/Visits.h"

class AquariumBuildingCom;
class AquariumModel;
class VisitorCom;

class AquariumManager : public Component, public IVisitorDataProvider, public ITownPointProvider {
    REFLECTED
public:
    void Initial(AquariumModel& model);
    const std::vector<Ref<AquariumBuildingCom>>& GetAquariumBuildings() const { return _buildings; }
    AquariumBuildingCom* GetBuilding(int id) const;
    VisitorCom* GetVisitor();  // clones a visitor, who is inactive until their group first sets off

    VisitorData* GetVisitorData() override { return places_.TakeOrShare(); }
    void RecycleVisitorData(VisitorData& data) override { places_.GiveBack(data); }
    BigInteger VisitWorth() override;
    Vector3 GetEnterPoint() override { return enterPos->Position(); }
    Vector3 GetExitPoint() override { return exitPos->Position(); }
    Vector3 GetEndPoint() override { return {0, 0, 0}; }

private:
    void OnEnterBuilding();
    Ref<GameObject> aquariumBuildingMeshRoot, aquariumBuildingRoot, visitPositionRoot, enterPos, exitPos, visitor;
    std::vector<Ref<AquariumBuildingCom>> _buildings;
    Ref<AquariumModel> model_;
    VisitPlaces places_;
};
