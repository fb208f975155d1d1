#pragma once
// The Christmas village after days of play: everything is built, and the warehouse has 40 crates of each product.
#include "EnterWorld.h"
#include "data/tables/Const.h"
#include "events/christmas/ChristmasModel.h"

inline void GrowVillage(int level) {
    ChristmasModel& village = ChristmasModel::Inst();
    for (const auto& wharf : village.Room()->GetAllWharfModel()) {
        wharf->SetUnlock(true);
        wharf->SetCurrentShipAmountLv(std::min(level, Const::SHIP_MAX_AMOUNT_LEVEL));
        wharf->SetCurrentShipLv(std::min(level, Const::SHIP_MAX_SPEED_LEVEL));
    }
    for (const auto& machine : village.Room()->GetAllMachines()) {
        machine->SetUnlocked(true);
        machine->SetIncomeLv(level);
        machine->SetSpeedLv(std::min(level, Const::MACHINE_MAX_SPEED_LEVEL));
    }
    village.Info().bingoMapFinish = 7;
    for (SpecialCollectionInfo& page : village.Info().specialCollectInfos) page.reachIndex = 4;  // so that no product counts as new
    // Change the crates from the harbour: in the village, the heaps would replace the new numbers with their own. They read them when the
    // village is built again.
    EnterWorld(GameType::Normal);
    village.Room()->Warehouse().GetWarehouseCount().assign(9, 40);
    EnterWorld(GameType::Christmas);
}
