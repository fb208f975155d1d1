#pragma once
// What machines really earn with the fish that their ships bring. MachineModel only knows the income of a machine that never waits.
#include "models/MachineModel.h"
#include "models/interfaces/Service.h"

struct IFactoryIncome : Tracked {
    // Coins a minute. For a machine that isn't built yet: what it will earn.
    virtual BigInteger PerMinute(MachineModel& machine) { return machine.WithBuffs(machine.GetCurrentIncomePerMin()); }
    // How the next level changes the income of the whole line; in the Christmas village, only that of the machine. A line's income can
    // fall, because the machine then takes fish that the machines behind it need.
    virtual BigInteger NextLevelGain(MachineModel&, OperationType) { return {}; }
    // Whether the line would earn at least as much as now after the machine's next upgrade, if its ship had the highest load level. Larger
    // loads don't help when the belt is already full.
    virtual bool CanLargerLoadsCompensate(MachineModel&, OperationType) { return false; }
};
