#pragma once
// What machines really earn with the fish that their ships bring. A machine itself knows only what it could earn if it never stood still.
#include "models/MachineModel.h"
#include "models/interfaces/Service.h"

struct IFactoryIncome : Tracked {
    // Coins a minute; of one that isn't built yet, once it is.
    virtual BigInteger PerMinute(MachineModel& machine) { return machine.WithBuffs(machine.GetCurrentIncomePerMin()); }
    // What its next level would change for the whole line. That may be a loss: what it takes, those behind it go without.
    virtual BigInteger NextLevelBrings(MachineModel&, OperationType) { return {}; }
    // Whether a loss is made up for once its ship carries as much as it can. It isn't where the belt brings no more.
    virtual bool LargerLoadsMakeUp(MachineModel&, OperationType) { return false; }
};
