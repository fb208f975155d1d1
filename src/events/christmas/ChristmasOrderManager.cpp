#include "events/christmas/ChristmasOrderManager.h"

#include "core/NumberUtils.h"
#include "engine/Context.h"
#include "events/christmas/ChristmasSystem.h"
#include "events/christmas/SpecialRoomModel.h"
#include "missions/collection/ChristmasCollectionModel.h"
#include "missions/collection/RecipeDetailsPanel.h"
#include "models/DataStatic.h"
#include "models/LevelTable.h"
#include "models/PlayerModel.h"

static PlayerModel& Player() { return *DataStatic::player(); }

ChristmasOrderManager& ChristmasOrderManager::Ins() { return Context::Of<ChristmasOrderManager>(); }

SpecialWarehouseModel& ChristmasOrderManager::Model() { return SpecialRoomModel::Current()->Warehouse(); }
WarehouseModel* ChristmasOrderManager::FindDesk() { return &Model(); }
int ChristmasOrderManager::OrdersDone() { return Model().OrdersDone(); }
void ChristmasOrderManager::CountOrder() {
    Model().CountOrder();
    ChristmasSystem::Instance().CompleteOrders();
}

BigInteger ChristmasOrderManager::IncomePerMinute() {
    BigInteger byManager = NumberUtils::MultiFloat(Player().GetAllChristmasMachineIncomePerMin(), Player().GetChristmasOrderCashByManager());
    return NumberUtils::MultiFloat(byManager, Player().GetOrderCashByChristmas());
}
int ChristmasOrderManager::GetStarValued() { return Player().GetChristmasOrderStarByManager(); }

std::vector<OrderManagerBase::Stored> ChristmasOrderManager::Stock() {
    std::vector<Stored> stock;
    for (SpecialSeafoodType seafood : ChristmasCollectionModel::Pages())
        for (int step = 1; step <= ChristmasCollectionModel::Levels; ++step) {
            ChristmasCollectionModel recipe(seafood, step);
            int count = LevelTable::Entry(Model().GetWarehouseCount(), int(Model().PlaceOf(ToSeafoodType(seafood), ProcessType(step))));
            stock.push_back({recipe.Picture(), count, recipe.IsUnlock(), {this, [seafood, step] { RecipeDetailsPanel::AddRecipeDetailPanel(ChristmasCollectionModel(seafood, step)); }}});
        }
    return stock;
}
int ChristmasOrderManager::StockRoom() {
    constexpr int Heap = 40;
    return Heap * int(Player().GetAllUnlockChristmasMachine().size());
}

static ManagerModel* First(eManagerType type) { return Player().GetManagerAt(type, 0); }
ManagerModel* ChristmasOrderManager::GetAutoOrderManager() { return First(eManagerType::ChristmasOrderCd); }
std::vector<ManagerModel*> ChristmasOrderManager::Staff() {
    return {First(eManagerType::ChristmasOrderCash), First(eManagerType::ChristmasOrderStar), First(eManagerType::ChristmasOrderCd)};
}
