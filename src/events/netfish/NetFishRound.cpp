#include "events/netfish/NetFishRound.h"

#include "core/NumberUtils.h"
#include "data/tables/Const.h"
#include "events/netfish/NetFishModel.h"
#include "models/DataStatic.h"
#include "models/OwedRewards.h"
#include "models/PlayerModel.h"
#include "shop/WorldOffers.h"

NetFishRound::NetFishRound(const std::vector<NetFishRecordInfo>& fish) : partner(WorldOffers::NetFishPartnerScore()) {
    std::vector<const NetFishingMissionModel*> finished;
    score = partner * NetFishModel::Inst().GetScore(fish, finished);
    for (const NetFishingMissionModel* mission : finished) {
        int count = NetFishModel::CountOf(fish, mission->TargetFishId());
        missions.push_back({mission, count, mission->PaysRepeatedly() ? mission->GetScore(count, 0) : mission->RewardScore()});
    }
    rewards = GetRewards(fish);
}

void NetFishRound::SaveAsOwed() {
    std::vector<PropInfo> sums;
    for (const PropInfo& reward : rewards) {
        auto same = std::ranges::find(sums, reward.PropId, &PropInfo::PropId);
        if (reward.PropId == int(ePropId::NetFishFreeChest) || same == sums.end()) sums.push_back(reward);
        else if (reward.PropId == int(ePropId::Money)) *same = PropInfo::GetNew(reward.PropId, same->GetBigPropNum() + reward.GetBigPropNum());
        else same->PropNum += reward.PropNum;
    }
    int chapter = Player().GetCurrentNormalChapter()->GetId();
    for (const PropInfo& sum : sums) (sum.PropId == int(ePropId::NetFishFreeChest) ? chests_ : payments_).push_back(OwedRewards::Add(sum, true, chapter));
    Player().Save();
}

std::vector<PropInfo> NetFishRound::GetRewards(const std::vector<NetFishRecordInfo>& fish) const {
    constexpr size_t PearlPlace = 4;  // index of the reward to which the catch's pearls are added
    const int PearlFish = 2;
    std::vector<RewardItem> items = NetFishModel::Inst().GetRewardItems(score);
    if (int pearls = NetFishModel::CountOf(fish, PearlFish); pearls > 0) {
        if (items.size() > PearlPlace) items[PearlPlace].ChangeRewardAmount(pearls);
        else items.push_back(RewardItem::GetRewardItem(fmt::format("{}_{}", int(ePropId::NetFishPearl), pearls)));
    }
    std::vector<PropInfo> props;
    for (RewardItem& item : items) {
        if (item.ItemId == ePropId::NetFishPearl) item.ChangeRewardPlus(std::max(NetFishModel::Inst().GetPearlValue(), 1.0f));
        if (item.ItemId == ePropId::Gem && partner > 1) item.ChangeRewardPlus(Const::NetFishVipPartnerGem);
        // For coins, the amount is minutes of income.
        bool isMoney = item.ItemId == ePropId::Money;
        props.push_back(isMoney ? PropInfo::GetNew(int(item.ItemId), NumberUtils::MultiFloat(Player().GetAllMachineIncomePerMin(), item.RewardAmount))
                                : item.GetPropInfo());
    }
    return props;
}

int NetFishRound::NextKind() const {
    const PropInfo* next = payments_.empty() ? nullptr : OwedRewards::Find(payments_.front());
    return next ? next->PropId : 0;
}

bool NetFishRound::PayNext() {
    if (payments_.empty()) return false;
    int owed = payments_.front();
    payments_.erase(payments_.begin());
    OwedRewards::Pay(owed);
    return true;
}

void NetFishRound::PayRest() {
    while (PayNext()) {}
    for (int owed : std::exchange(chests_, {})) OwedRewards::Pay(owed);
}
