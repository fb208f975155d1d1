#pragma once
// The towns, as far as the harbour feels them.
#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "models/neighbours/Neighbour.h"

struct ITowns : Tracked {
    virtual bool HasTowns() { return false; }
    virtual float GetBuff(size_t /*town*/, TownBuffType type, int /*id*/) { return type == TownBuffType::MachineUpgradeDiscount ? 0 : 1; }
    virtual BigInteger BuildingIncome(int /*building*/, bool /*isTaken*/) { return {}; }  // what lies there; it is gone when taken
    virtual void CenterIsRaised() {}  // town 1's service centre has another level
    // The town that the player is in. Signed in, it has reckoned what it earned since the last visit.
    struct Absence {
        BigInteger reward;
        int seconds = 0;
    };
    virtual Absence SignIn() { return {}; }
    virtual BigInteger OfflineReward() { return {}; }  // of the last absence
    virtual void SignOut(bool /*isLeaving*/) {}
};
