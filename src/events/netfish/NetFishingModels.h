#pragma once
// One model for each kind of row of net fishing's tables: what swims, how likely it is, what a round asks for and brings, and what
// pearls improve.
#include <vector>

#include "core/RewardItem.h"
#include "data/tables/EventRows.h"
#include "events/netfish/ModelTemplate.h"

// How likely each kind of catch is, by the player's luck.
class NetFishingFishOddsModel : public ModelTemplate<const FishingLuckData> {
public:
    enum class RewardType { Common = 1, Golden, Pearl, Rare };
    using Weights = std::vector<std::pair<RewardType, float>>;  // in this order

    void Initialize(const FishingLuckData& row) override;
    int Lv() const { return Data->LuckValue; }
    const Weights& AllRandomDic() const { return _randomDic; }
    RewardType GetRandomType() const;

private:
    Weights _randomDic;
};

class NetFishingFishModel : public ModelTemplate<const FishingFishData> {
public:
    int Id() const { return Data->Id; }
    const std::string& Name() const { return Data->Name; }  // also of its patterns in the scene
    int CollectionReward() const { return Data->CollectionReward; }
    float Speed() const { return Data->Speed; }
    bool BigFish() const { return Data->Size == 2; }
    NetFishingFishOddsModel::RewardType RewardType() const { return NetFishingFishOddsModel::RewardType(Data->Type); }
};

// What each level of an upgrade costs and gives. Levels begin at 1; beyond either end the nearest counts.
class NetFishingUpgradeModel : public ModelTemplate<const FishingUpgradeData> {
public:
    enum class UpgradeType { TimeLimit, FishGenerateSpeed, FishingSpeed, PearlValue };

    UpgradeType FishingUpgradeType() const { return UpgradeType(Data->Id); }
    int MaxLevel() const { return Data->MaxLv; }
    int GetCost(int lv) const;          // pearls, for the next one
    float GetValue(int lv) const;       // a round's seconds, or a factor
    float GetRewardTime(int lv) const;  // how many of these seconds are the rush at its end
    int GetPoolLevel(int lv) const;     // from 0
};

class NetFishingRewardModel : public ModelTemplate<const FishingRewardData> {
public:
    int TargetFraction() const { return Data->Fraction; }  // the score that earns it
    RewardItem GetRewardItem() const { return RewardItem::GetRewardItem(Data->Reward); }
};

class NetFishingMissionModel : public ModelTemplate<const FishingMissionData> {
public:
    enum class MissionType { Refresh = 1, Once };  // each time, or when so many were never caught in one round before

    int Id() const { return Data->Id; }
    bool IsSpecial() const { return TargetFishId() == -1; }  // a top-up for weak rounds
    int TargetFishId() const { return Data->FishId; }
    int TargetFishNum() const { return Data->FishNum; }
    int LocalizationId() const { return Data->LocalizationId; }
    int RewardScore() const { return Data->Score; }
    MissionType RefreshType() const { return MissionType(Data->Type); }
    bool CountsEach() const { return RefreshType() == MissionType::Refresh; }  // its score is for each fish
    // For so many in this round, when the best round before had that many. A special one gets the score so far.
    int GetScore(int currentNum, int recordNum) const;
};
