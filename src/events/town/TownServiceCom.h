#pragma once
// The middle of the town: its service centre, whose looks grow with the town's level, and all houses around it.
#include "engine/physics/Collider.h"
#include "engine/time/Routine.h"

class TownBuildingCom;
class TownModel;

class TownServiceCom : public Component, public IOnClick {
    LISTED
public:
    void Initialize(TownModel& town, GameObject& looks);  // the looks of centre and houses, by their names
    void OnClick() override;                              // all houses as a list
    TownBuildingCom* GetTutorialBuild() const;            // the first house
    void PlayTownCenterUpgrade();

private:
    Routine ShowUpgrade();
    void ChangeBuilding();
    Ref<GameObject> centre_;
    int lv_ = 0;  // shown
};
