#pragma once
// The piggy bank, as models fill and upgrade it.
#include "models/interfaces/Service.h"

struct IPiggyBank : Tracked {
    virtual void AddDiamondCost(int) {}
    virtual void AddMachineReward(int) {}
    virtual void LevelCheck(int) {}
};
