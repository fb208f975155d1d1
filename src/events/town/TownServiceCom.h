#pragma once
// The middle of the town: the service centre, which grows with the town's level, and all houses around it.
#include "engine/physics/Collider.h"
#include "engine/time/Routine.h"

class TownBuildingCom;
class TownModel;

class TownServiceCom : public Component, public IOnClick {
    REFLECTED
public:
    void Initialize(TownModel& town, GameObject& looks);  // `looks`: has the looks of the centre and the houses, by name
    void OnClick() override;                              // opens the list of all houses
    TownBuildingCom* GetTutorialBuild() const;            // the first house
    Routine PlayTownCenterUpgrade();

private:
    void UpdateServiceBuilding(int lv);   // shows the centre's look for this level
    void UpgradeServiceBuilding(int lv);  // prepares the new look; PlayTownCenterUpgrade() shows it
    void OnTownCenterUpgrade();
    void ChangeBuilding();
    static void ShowChangeNode(GameObject& oldNode, GameObject& newNode);
    Ref<GameObject> centre_, preBuilding_, curBuilding_;  // parent of all looks of the centre; the look on display; the look of the present level
};
