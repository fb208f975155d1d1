#include "events/christmas/ChristmasOrderManager.h"

#include "core/NumberUtils.h"
#include "engine/Context.h"
#include "events/christmas/ChristmasModel.h"
#include "events/christmas/ChristmasSystem.h"
#include "events/christmas/SpecialWarehouseModel.h"
#include "missions/collection/ChristmasCollectionModel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

ChristmasOrderManager& ChristmasOrderManager::Ins() { return Context::Of<ChristmasOrderManager>(); }

SpecialWarehouseModel& ChristmasOrderManager::Model() { return static_cast<SpecialWarehouseModel&>(*Player().GetChristmasWarehouseModel()); }
WarehouseModel* ChristmasOrderManager::FindDesk() { return &Model(); }
int ChristmasOrderManager::OrdersDone() { return ChristmasModel::Inst().GetFinishOrder(); }
void ChristmasOrderManager::CountOrder() {
    ChristmasModel::Inst().FinishOrder();
    ChristmasSystem::Instance().CompleteOrders();
}

BigInteger ChristmasOrderManager::IncomePerMinute() {
    BigInteger byManager = NumberUtils::MultiFloat(Player().GetAllChristmasMachineIncomePerMin(), Player().GetChristmasOrderCashByManager());
    return NumberUtils::MultiFloat(byManager, Player().GetOrderCashByChristmas());
}
int ChristmasOrderManager::GetStarValued() { return Player().GetChristmasOrderStarByManager(); }

int ChristmasOrderManager::GetUnlockedMachineCount() { return int(Player().GetAllUnlockChristmasMachine().size()); }
int ChristmasOrderManager::GetWarehouseCases() { return Model().GetAllCasesCount(); }
int ChristmasOrderManager::GetWarehouseMaxCases() {
    constexpr int Heap = 40;
    return Heap * GetUnlockedMachineCount();
}
std::vector<std::shared_ptr<IOrderRecipeData>> ChristmasOrderManager::GetAdapterData() {
    std::vector<std::shared_ptr<IOrderRecipeData>> recipes;
    for (const auto& seafood : ChristmasModel::Inst().chrisCollectModels())
        for (const auto& product : seafood->GetSubModels()) recipes.push_back(product);
    return recipes;
}

static ManagerModel* First(eManagerType type) { return Player().GetManagerAt(type, 0); }
ManagerModel* ChristmasOrderManager::GetAutoOrderManager() { return First(eManagerType::ChristmasOrderCd); }
std::vector<ManagerModel*> ChristmasOrderManager::Staff() {
    return {First(eManagerType::ChristmasOrderCash), First(eManagerType::ChristmasOrderStar), First(eManagerType::ChristmasOrderCd)};
}
