#pragma once
// What fills the piggy bank.
#include "models/neighbours/Neighbour.h"

struct IPiggyBank : Tracked {
    virtual void AddDiamondCost(int) {}
    virtual void AddMachineReward(int) {}
    virtual void LevelCheck(int) {}
};
