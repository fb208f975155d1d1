#pragma once
// The aquarium, as the harbour asks it and tells it of changed balances.
#include <vector>

#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "models/interfaces/Service.h"

struct AquariumInfo;

struct IAquarium : Tracked {
    virtual void BalanceChanged(ePropId, const BigInteger& /*before*/) {}
    virtual BigInteger BuildingIncome() { return {}; }
    virtual std::vector<int> OpenBuildings() { return {}; }  // their numbers
    virtual bool IsFinished() { return false; }              // no building can rise any more
    virtual bool IsOpened() { return false; }
    virtual bool IsLastMap() { return false; }
    virtual void Rebind(AquariumInfo&) {}  // the player's records are new
};
