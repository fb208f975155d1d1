#include "events/netfish/NetFishingModels.h"

#include "core/ExpansionMethod.h"
#include "models/LevelTable.h"

void NetFishingFishOddsModel::Initialize(const FishingLuckData& row) {
    ModelTemplate::Initialize(row);
    _randomDic = {{RewardType::Common, row.CommonFishProbability},
                  {RewardType::Golden, row.GoldenFishProbability},
                  {RewardType::Pearl, row.PearlProbability},
                  {RewardType::Rare, row.RareFishProbability}};
}
NetFishingFishOddsModel::RewardType NetFishingFishOddsModel::GetRandomType() const { return ExpansionMethod::GetRandomElement(_randomDic); }

int NetFishingUpgradeModel::GetCost(int lv) const { return LevelTable::Entry(Data->Cost, lv - 1); }
float NetFishingUpgradeModel::GetValue(int lv) const { return LevelTable::Entry(Data->Value, lv - 1); }
float NetFishingUpgradeModel::GetRewardTime(int lv) const { return LevelTable::Entry(Data->ExtraValue, lv - 1); }
int NetFishingUpgradeModel::GetPoolLevel(int lv) const { return int(GetRewardTime(lv)); }

int NetFishingMissionModel::GetScore(int currentNum, int recordNum) const {
    constexpr int Weak = 499;
    if (IsSpecial()) return currentNum <= Weak ? RewardScore() : 0;
    switch (RefreshType()) {
        case MissionType::Once: return recordNum < TargetFishNum() && TargetFishNum() <= currentNum ? RewardScore() : 0;
        case MissionType::Refresh: return TargetFishNum() == 0 ? 0 : currentNum / TargetFishNum() * RewardScore();
    }
    return 0;
}
