#pragma once
// Brings the halls to life and makes their guests. It is the main building, too: the bowl in the middle, where guests go who found no place.
#include "events/shared/Visits.h"

class AquariumBuildingCom;
class AquariumModel;
struct IVisitorRegister;

class AquariumManager : public Component, public IVisitorDataProvider, public ITownPointProvider {
    LISTED
public:
    static AquariumManager* Inst();  // none outside the aquarium
    void Initial(AquariumModel& model);
    AquariumBuildingCom* GetBuilding(int id) const;
    void Invite(IVisitorDataProvider& building, int turn);  // another guest, who comes with this group

    VisitorData* GetVisitorData() override { return places_.Share(); }
    void RecycleVisitorData(VisitorData& data) override { places_.GiveBack(data); }
    BigInteger VisitWorth() override;
    Vector3 GetEnterPoint() override { return enterPos->Position(); }
    Vector3 GetExitPoint() override { return exitPos->Position(); }
    Vector3 GetEndPoint() override { return {0, 0, 0}; }

private:
    Ref<GameObject> aquariumBuildingMeshRoot, aquariumBuildingRoot, visitPositionRoot, enterPos, exitPos, visitor;
    Ref<IVisitorRegister> groups_;
    Ref<AquariumModel> model_;
    VisitPlaces places_;
};
