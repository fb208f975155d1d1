#include "models/BuildOrder.h"

#include "models/DataStatic.h"
#include "models/PlayerModel.h"

std::optional<BuildOrder::Site> BuildOrder::Missing(WharfModel& line) {
    WharfModel* before = DataStatic::player()->GetWharfById(line.GetWharfId() - 1);
    if (before && !before->IsUnlock()) return before;
    MachineModel* machine = DataStatic::player()->GetMachineById(line.GetUnlockNeedMachine());
    if (machine && !machine->IsUnlocked()) return machine;
    return {};
}

std::optional<BuildOrder::Site> BuildOrder::Missing(MachineModel& machine) {
    WharfModel* line = machine.Wharf();
    if (line && !line->IsUnlock() && line->GetGameType() == GameType::Normal) return line;
    MachineModel* before = machine.PreMachineModel();
    if (before && !before->IsUnlocked()) return before;
    return {};
}

BuildOrder::Site BuildOrder::First(Site wanted) {
    while (auto missing = std::visit([](auto* site) { return Missing(*site); }, wanted)) wanted = *missing;
    return wanted;
}
