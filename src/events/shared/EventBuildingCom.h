#pragma once
// A building of an event world in the scene. It shows what its model does: light rises over it with each upgrade. The template needs a
// levelup_yellow that is as wide as the building.
#include "engine/physics/Collider.h"
#include "events/shared/EventBuildingModel.h"
#include "events/shared/Visits.h"
#include "world/presentation/TargetRing.h"

class EventBuildingCom : public Component, public IOnClick, public IVisitorDataProvider, public ITownPointProvider, public InRing<EventBuildingModel> {
    REFLECTED
public:
    GameObject* GetCurrentTarget() override { return Object(); }
    EventBuildingModel* GetData() override { return building_.Get(); }
    BigInteger VisitWorth() override { return building_->GetCurrentIncome(); }

protected:
    void Follow(EventBuildingModel& building);  // call it once, before anything else

private:
    void OnLevelChanged(int level);
    Ref<EventBuildingModel> building_;
};
