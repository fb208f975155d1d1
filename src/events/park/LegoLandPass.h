#pragma once
// The theme park's pass: its levels count the coins that the park has earned in all.
#include "events/shared/BattlePass.h"

class LegoLandPass : public BattlePass {
public:
    LegoLandPass();
    BigInteger Progress() const override;

protected:
    std::vector<AquariumPassInfo>& Infos() const override;
};
