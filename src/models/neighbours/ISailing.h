#pragma once
// What counts towards the sailing adventure.
#include "engine/numbers/BigInteger.h"
#include "models/neighbours/Neighbour.h"

struct ISailing : Tracked {
    virtual void GetMoney(const BigInteger&) {}
    virtual void CostDiamonds(int) {}
    virtual void GetConstructionCoin(const BigInteger&) {}
    virtual void UpgradeMachine(int /*times*/) {}
    virtual void UnlockManager(int /*times*/) {}
    virtual void CompleteOrder(int /*count*/) {}
    virtual void WatchAd(int /*times*/) {}
    virtual void OpenChest(int /*times*/) {}
};
