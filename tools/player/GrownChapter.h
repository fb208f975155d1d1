#pragma once
// A chapter after a long time of play, for pictures, tests and benchmarks.
#include "data/tables/Const.h"
#include "engine/Engine.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "ui/dialogs/GetNewGemPanel.h"

// Builds all wharves and machines of the current chapter at this level (at most 500) or their highest, hires managers for the harbour, and
// marks all products as seen. With `withTown`, also builds the market and the restaurant.
inline void GrowChapter(int level, bool withTown = false) {
    PlayerModel& player = *DataStatic::player();
    for (ManagerModel* manager : player.GetManagerByGameType(GameType::Normal)) {
        if (manager->IsUnlocked()) continue;
        manager->SetLv(1);
        manager->SetUsedCardNum(1);
    }
    for (CollectionInfo& page : player.GetAllCollection()) page.reachIndex = 4;  // so that no product counts as new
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
    if (withTown && player.GetCurrentChapterUseIndex() > 0) {  // the starter harbour has neither market nor restaurant
        MarketModel& market = *player.GetMarketModel();
        RestaurantModel& restaurant = *player.GetRestaurantModel();
        market.SetBuildProgress(BuildProgress::Unlock);
        restaurant.SetBuildProgress(BuildProgress::Unlock);
        for (const auto* houses : {&market.GetRoomModels(), &restaurant.GetRoomModels()})
            for (const auto& house : *houses) {
                house->SetBuildProgress(BuildProgress::Unlock);
                house->SetBuyNumLv(std::min(level, house->GetBuyNumMaxLv()));
                house->SetRefreshTimeLv(std::min(level, house->GetRefreshTimeMaxLv()));
            }
        for (const auto& bench : restaurant.GetAllBenchModel()) {
            bench->SetBuildProgress(BuildProgress::Unlock);
            bench->SetBeachLv(std::min(level, bench->IncomeMaxLv()));
            bench->SetCookLv(std::min(level, bench->SpeedMaxLv()));
        }
    }
    player.ChangeChapter(GameType::Normal, -1);  // enters the same chapter again, which builds its scene anew
    Engine::Run(8);
    for (int quiet = 0; quiet < 5; ++quiet) {
        Engine::Run(1);
        if (!Mgr::uiMgr()->Get<GetNewGemPanel>()) continue;
        Mgr::uiMgr()->Close<GetNewGemPanel>();
        quiet = 0;
    }
}
