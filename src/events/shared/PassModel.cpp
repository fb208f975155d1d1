#include "events/shared/PassModel.h"

#include "data/records/EventPassInfo.h"
#include "events/shared/BattlePass.h"

PassModel::PassModel(BattlePass& pass, int lv, BigInteger target, const std::string& freeRewards, const std::string& paidRewards)
    : Pass(pass), Lv(lv), Target(std::move(target)), FreeRewardItem(RewardItem::GetRewardItem(freeRewards)), PayRewardItem(RewardItem::GetRewardItem(paidRewards)) {}

AquariumPassInfo& PassModel::Info() const { return Pass.InfoOf(Lv); }
bool PassModel::IsFreeGet() const { return Info().freePassGet; }
bool PassModel::IsPayGet() const { return Info().payPassGet; }
bool PassModel::CanGetPass() const { return Pass.Progress() >= Target; }
bool PassModel::GetFreeReward() { return CanGetFree() && (Info().freePassGet = true); }
bool PassModel::GetPayReward() { return CanGetPay() && (Info().payPassGet = true); }
