#include "events/christmas/ChristmasOrderManager.h"

#include "core/NumberUtils.h"
#include "engine/Context.h"
#include "events/christmas/ChristmasSystem.h"
#include "events/christmas/SpecialRoomModel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

static PlayerModel& Player() { return *DataStatic::player(); }

ChristmasOrderManager& ChristmasOrderManager::Ins() { return Context::Of<ChristmasOrderManager>(); }

SpecialWarehouseModel& ChristmasOrderManager::Model() { return SpecialRoomModel::Current()->Warehouse(); }
WarehouseModel* ChristmasOrderManager::FindDesk() { return &Model(); }
int ChristmasOrderManager::OrdersDone() { return Model().OrdersDone(); }
void ChristmasOrderManager::CountOrder() {
    Model().CountOrder();
    ChristmasSystem::CompleteOrders();
}

BigInteger ChristmasOrderManager::IncomePerMinute() {
    BigInteger byManager = NumberUtils::MultiFloat(Player().GetAllChristmasMachineIncomePerMin(), Player().GetChristmasOrderCashByManager());
    return NumberUtils::MultiFloat(byManager, Player().GetOrderCashByChristmas());
}
int ChristmasOrderManager::GetStarValued() { return Player().GetChristmasOrderStarByManager(); }

static ManagerModel* First(eManagerType type) { return Player().GetManagerAt(type, 0); }
ManagerModel* ChristmasOrderManager::GetAutoOrderManager() { return First(eManagerType::ChristmasOrderCd); }
std::vector<ManagerModel*> ChristmasOrderManager::Staff() {
    return {First(eManagerType::ChristmasOrderCash), First(eManagerType::ChristmasOrderStar), First(eManagerType::ChristmasOrderCd)};
}
