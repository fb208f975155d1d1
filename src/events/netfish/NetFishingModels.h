#pragma once
// The models of net fishing's tables: odds, species, upgrades, and the rewards and missions of a round.
#include <vector>

#include "core/RewardItem.h"
#include "data/tables/EventRows.h"
#include "events/netfish/ModelTemplate.h"

// The odds of each kind of catch for one value of the player's luck.
class NetFishingFishOddsModel : public ModelTemplate<const FishingLuckData> {
public:
    enum class RewardType { Common = 1, Golden, Pearl, Rare };
    using Weights = std::vector<std::pair<RewardType, float>>;  // in the order of RewardType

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
    const std::string& Name() const { return Data->Name; }  // also the name of the scene objects copied for this species
    int CollectionReward() const { return Data->CollectionReward; }
    float Speed() const { return Data->Speed; }
    bool BigFish() const { return Data->Size == 2; }
    NetFishingFishOddsModel::RewardType RewardType() const { return NetFishingFishOddsModel::RewardType(Data->Type); }
};

// Costs and effects of an upgrade's levels, which begin at 1. A level outside the table counts as the nearest one.
class NetFishingUpgradeModel : public ModelTemplate<const FishingUpgradeData> {
public:
    enum class UpgradeType { TimeLimit, FishGenerateSpeed, FishingSpeed, PearlValue };

    UpgradeType FishingUpgradeType() const { return UpgradeType(Data->Id); }
    int MaxLevel() const { return Data->MaxLv; }
    int GetCost(int lv) const;          // pearls for the next level, without the manager's discount
    float GetValue(int lv) const;       // for TimeLimit, the seconds of a round; otherwise a factor
    float GetRewardTime(int lv) const;  // for TimeLimit: length of the final rush in seconds, included in GetValue()
    int GetPoolLevel(int lv) const;     // for FishGenerateSpeed: index of the pool's model at this level, from 0
};

class NetFishingRewardModel : public ModelTemplate<const FishingRewardData> {
public:
    int TargetFraction() const { return Data->Fraction; }  // the score that earns the reward
    RewardItem GetRewardItem() const { return RewardItem::GetRewardItem(Data->Reward); }
};

class NetFishingMissionModel : public ModelTemplate<const FishingMissionData> {
public:
    // Refresh: pays points in every round. Once: pays points only in the first round that reaches the target number.
    enum class MissionType { Refresh = 1, Once };

    int Id() const { return Data->Id; }
    bool IsSpecial() const { return TargetFishId() == -1; }  // whether the mission pays extra points for a score below 500
    int TargetFishId() const { return Data->FishId; }
    int TargetFishNum() const { return Data->FishNum; }
    int LocalizationId() const { return Data->LocalizationId; }
    int RewardScore() const { return Data->Score; }
    MissionType RefreshType() const { return MissionType(Data->Type); }
    // Whether the mission pays for every TargetFishNum() fish, not only once. Also true if IsSpecial(), although such a mission counts no fish.
    bool PaysRepeatedly() const { return RefreshType() == MissionType::Refresh; }
    // The points for catching `currentNum` fish in a round. `recordNum` is the most that were caught in an earlier round. For a special
    // mission, `currentNum` is the round's score so far.
    int GetScore(int currentNum, int recordNum) const;
};
