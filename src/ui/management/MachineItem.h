#pragma once
// One row of the machine panel: the level of the income or of the speed, the way to its next jump, and the button that buys
// a level. Held down it goes on buying, and rests before each jump.
#include "engine/scene/Object.h"
#include "models/UpgradeItemHandler.h"

class UpgradeRowCom;

class MachineItem : public Tracked {
public:
    MachineItem(GameObject& row, OperationType type);
    void UpdateUI(UpgradeItemHandler& model);

private:
    void LevelUp();
    Ref<UpgradeRowCom> view_;
    OperationType _type;
    Ref<UpgradeItemHandler> _machineModel;
    BigInteger cost;
    int costStar = 0;
    std::vector<int> dirty;  // jumps at which a held button has rested already
};
