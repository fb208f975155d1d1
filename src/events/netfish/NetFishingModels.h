#pragma once
// One model for each kind of row of net fishing's tables: what swims, how likely it is, what a round asks for and brings, and what
// pearls improve.
#include <vector>

#include "core/RewardItem.h"
#include "data/tables/EventRows.h"

// How likely each kind of catch is, by the player's luck.
class NetFishingFishOddsModel {
public:
    enum class RewardType { Common = 1, Golden, Pearl, Rare };
    using Weights = std::vector<std::pair<RewardType, float>>;  // in this order

    explicit NetFishingFishOddsModel(const FishingLuckData& row);
    int Lv() const { return lv_; }
    const Weights& AllRandomDic() const { return _randomDic; }
    RewardType GetRandomType() const;

private:
    int lv_;
    Weights _randomDic;
};

class NetFishingFishModel {
public:
    explicit NetFishingFishModel(const FishingFishData& row) : row_(&row) {}
    int Id() const { return row_->Id; }
    const std::string& Name() const { return row_->Name; }  // also of its patterns in the scene
    int CollectionReward() const { return row_->CollectionReward; }
    float Speed() const { return row_->Speed; }
    bool BigFish() const { return row_->Size == 2; }
    NetFishingFishOddsModel::RewardType RewardType() const { return NetFishingFishOddsModel::RewardType(row_->Type); }

private:
    const FishingFishData* row_;
};

// What each level of an upgrade costs and gives. Levels begin at 1; beyond either end the nearest counts.
class NetFishingUpgradeModel {
public:
    enum class UpgradeType { TimeLimit, FishGenerateSpeed, FishingSpeed, PearlValue };

    explicit NetFishingUpgradeModel(const FishingUpgradeData& row) : row_(&row) {}
    UpgradeType FishingUpgradeType() const { return UpgradeType(row_->Id); }
    int MaxLevel() const { return row_->MaxLv; }
    int GetCost(int lv) const;          // pearls, for the next one
    float GetValue(int lv) const;       // a round's seconds, or a factor
    float GetRewardTime(int lv) const;  // how many of these seconds are the rush at its end
    int GetPoolLevel(int lv) const;     // from 0

private:
    const FishingUpgradeData* row_;
};

class NetFishingRewardModel {
public:
    explicit NetFishingRewardModel(const FishingRewardData& row) : row_(&row), reward_(RewardItem::GetRewardItem(row.Reward)) {}
    int TargetFraction() const { return row_->Fraction; }  // the score that earns it
    const RewardItem& GetRewardItem() const { return reward_; }

private:
    const FishingRewardData* row_;
    RewardItem reward_;
};

class NetFishingMissionModel {
public:
    enum class MissionType { Refresh = 1, Once };  // each time, or when so many were never caught in one round before

    explicit NetFishingMissionModel(const FishingMissionData& row) : row_(&row) {}
    int Id() const { return row_->Id; }
    bool IsSpecial() const { return TargetFishId() == -1; }  // a top-up for weak rounds
    int TargetFishId() const { return row_->FishId; }
    int TargetFishNum() const { return row_->FishNum; }
    int LocalizationId() const { return row_->LocalizationId; }
    int RewardScore() const { return row_->Score; }
    MissionType RefreshType() const { return MissionType(row_->Type); }
    // For so many in this round, when the best round before had that many. A special one gets the score so far.
    int GetScore(int currentNum, int recordNum) const;

private:
    const FishingMissionData* row_;
};
