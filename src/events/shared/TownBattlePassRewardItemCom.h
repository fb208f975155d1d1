#pragma once
// A gift for the town's houses or centre. When it is claimed, it flies from its row to the top of BattlePassPanel.
#include "engine/scene/Object.h"

class TownBattlePassRewardItemCom : public Component {
    REFLECTED
public:
    void Init(Vector3 endPos);
};
