#pragma once
// The whole chapter as somebody has it who has played there for long: for pictures, long runs and measurements.
#include "data/tables/Const.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

// All wharves and machines stand and have this level, the town is built, and everybody is hired. Load the scene anew afterwards.
inline void GrowChapter(int level) {
    PlayerModel& player = *DataStatic::player();
    for (ManagerModel* manager : player.GetManagerByGameType(GameType::Normal)) {
        if (manager->IsUnlocked()) continue;
        manager->SetLv(1);
        manager->SetUsedCardNum(1);
    }
    for (const auto& room : player.GetAllRooms()) {
        for (const auto& wharf : room->GetAllWharfModel()) {
            wharf->SetUnlock(true);
            wharf->SetCurrentShipAmountLv(std::min(level, Const::SHIP_MAX_AMOUNT_LEVEL));
            wharf->SetCurrentShipLv(std::min(level, Const::SHIP_MAX_SPEED_LEVEL));
        }
        for (const auto& machine : room->GetAllMachines()) {
            machine->SetUnlocked(true);
            machine->SetIncomeLv(level);
            machine->SetSpeedLv(std::min(level, Const::MACHINE_MAX_SPEED_LEVEL));
        }
    }
    if (player.GetCurrentChapterUseIndex() == 0) return;
    auto build = [](auto& building) {
        if (building.GetBuildProgress() != BuildProgress::Unlock) building.SetBuildProgress(BuildProgress::Unlock);
        for (const auto& house : building.GetRoomModels())
            if (house->GetBuildProgress() != BuildProgress::Unlock) house->SetBuildProgress(BuildProgress::Unlock);
    };
    build(*player.GetMarketModel());
    build(*player.GetRestaurantModel());
    MarketModel& space = *player.GetMarketModelByType(MarketUpgrade::Capacity);
    for (int line = 0; line < std::min(player.GetCurrentChapterUseIndex(), 3); ++line) space.SetCapacityLv(line, std::min(level, space.GetMaxLevel()));
}
