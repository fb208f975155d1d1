#pragma once
// What fills the piggy bank.
#include "models/interfaces/Service.h"

struct IPiggyBank : Tracked {
    virtual void AddDiamondCost(int) {}
    virtual void AddMachineReward(int) {}
    virtual void LevelCheck(int) {}
};
