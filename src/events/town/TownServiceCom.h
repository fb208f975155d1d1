#pragma once
// The middle of the town: its service centre, whose looks grow with the town's level, and all houses around it.
#include "engine/physics/Collider.h"
#include "engine/time/Routine.h"

class TownBuildingCom;
class TownModel;

class TownServiceCom : public Component, public IOnClick {
    REFLECTED
public:
    void Initialize(TownModel& town, GameObject& looks);  // the looks of centre and houses, by their names
    void OnClick() override;                              // all houses as a list
    TownBuildingCom* GetTutorialBuild() const;            // the first house
    Routine PlayTownCenterUpgrade();

private:
    void UpdateServiceBuilding(int lv);   // shows the centre of that level
    void UpgradeServiceBuilding(int lv);  // it will change before the player's eyes
    void OnTownCenterUpgrade();
    void ChangeBuilding();
    static void ShowChangeNode(GameObject& oldNode, GameObject& newNode);
    Ref<GameObject> centre_, preBuilding_, curBuilding_;  // what is shown, and what belongs there
};
