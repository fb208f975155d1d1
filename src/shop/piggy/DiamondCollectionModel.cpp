#include "shop/piggy/DiamondCollectionModel.h"

#include "core/EvtDispatcher.h"
#include "core/TimeUtils.h"
#include "data/records/PlayerInfo.h"
#include "framework/badges/BadgeRule.h"
#include "models/DataStatic.h"
#include "models/DeviceDate.h"
#include "models/PlayerModel.h"
#include "models/interfaces/IShop.h"
#include "shop/ShopModel.h"

static const BadgeRule expiry([] { DiamondCollectionModel::Inst().UpdateBuyState(); });

DiamondCollectionModel& DiamondCollectionModel::Inst() { return Context::Of<DiamondCollectionModel>(); }
DiamondCollectionInfo& DiamondCollectionModel::Info() { return DataStatic::GetPlayerInfo()->diamondCollectionInfo; }

int DiamondCollectionModel::Lv() const { return Info().Lv; }
int DiamondCollectionModel::GetMaxCapacityByLv(int lv) const {
    return MaxCapcity[std::clamp(lv, 1, 3) - 1] + (Service<IShop>().HasNoad() ? VIP_REWARD_COUNT : 0);
}
int DiamondCollectionModel::CurrentDiamond() const {
    return int(std::clamp<int64_t>(int64_t(Info().MachineReward) + Info().DiamondCost / DIAMOND_REWARD_COUNT, 0, Capacity()));
}
bool DiamondCollectionModel::CanLevelUp() const { return !Info().BuyEndTime.empty() && Info().BuyEndTime != "-1"; }
DateTime DiamondCollectionModel::BuyEndTime() const { return CanLevelUp() ? TimeUtils::GetDateTime(Info().BuyEndTime) : DateTime(); }

void DiamondCollectionModel::Feed(int& counter, int amount, int collected) {
    counter = int(std::min<int64_t>(int64_t(counter) + amount, std::numeric_limits<int>::max()));
    if (CurrentDiamond() >= Capacity() && !CanLevelUp()) Info().BuyEndTime = TimeUtils::GetDateTimeStr(TimeUtils::GetDateTime().AddDays(1));
    EvtDispatcher::Trigger(Events::OnUpdateDiamondCollectPanel);
    EvtDispatcher::Trigger(Events::OnDiamondCollected, {collected});
}
void DiamondCollectionModel::AddDiamondCost(int cost) {
    cost = std::max(cost, 0);
    Feed(Info().DiamondCost, cost, cost / DIAMOND_REWARD_COUNT);
}
void DiamondCollectionModel::AddMachineReward(int reward) {
    reward = std::max(reward, 0);
    Feed(Info().MachineReward, reward, reward);
}

void DiamondCollectionModel::LevelCheck(int lv) {
    if (Info().Lv < lv) Info().Lv = std::clamp(lv, 1, 3);
}

void DiamondCollectionModel::UpdateBuyState() {
    ShopModel& shop = *ShopModel::Inst();
    for (auto [shopId, level] : {std::pair("PiggyBankUpgrade", 2), {"PiggyBankSecondUpgrade", 3}})
        if (const ShopItemInfo* item = shop.GetShopItemInfoByShopId(shopId); item && shop.GetBuyProductTimeById(item->ProductId())) LevelCheck(level);
    if (!CanLevelUp()) return;
    DeviceDate::MendOffer(Info().BuyEndTime, 1);
    if (BuyEndTime() > TimeUtils::GetDateTime()) return;
    Info().Reset();
    EvtDispatcher::Trigger(Events::OnUpdateDiamondCollectPanel);
}

void DiamondCollectionModel::GetReward(bool isLevelUp, int atLeast) {
    if (isLevelUp) Info().Lv = std::clamp(Info().Lv + 1, 1, 3);
    int gems = std::max(isLevelUp ? Capacity() : CurrentDiamond(), atLeast);
    PlayerModel& player = *DataStatic::player();
    player.SetGem(player.GetGem() + gems, true);
    Info().Reset();
    EvtDispatcher::Trigger(Events::OnUpdateDiamondCollectPanel);
}
