#pragma once
// A gift of the pass that builds the town, flying from its row to the mayor.
#include "engine/scene/Object.h"

class TownBattlePassRewardItemCom : public Component {
    REFLECTED
public:
    void Init(Vector3 endPos);
};
