#pragma once
// A customer's request for crates.
#include <optional>
#include <vector>

#include "core/Kinds.h"
#include "data/records/PropInfo.h"

struct OrderInfo {
    int Value = 0, orderId = 0;
    std::optional<PropInfo> TargetProp;
    std::vector<PropInfo> RewardValueProps;
    bool IsAutoOrder = false;
    int CD = 0;
    std::vector<SeafoodType> seafoodTypes;
    std::vector<int> seafoodNeed, seafoodGet;
    std::string rewardMoney;  // a number with one decimal: a factor of the income
    int rewardStar = 0;
    std::string customer;
    bool isChest = false;
    int rewardPlus = 0;
    ProcessType stage = ProcessType::Raw;  // of what is asked for; raw: the highest that its line reaches
    // The stored object names the rewards a second time, ahead of everything else.
    template <class Visit>
    void EachField(Visit&& visit) {
        visit("RewardPlus", rewardPlus);
        visit("RewardMoney", rewardMoney);
        visit("RewardStar", rewardStar);
        FIELDS_EACH(FIELDS_OWN, Value, orderId, TargetProp, RewardValueProps, IsAutoOrder, CD, seafoodTypes, seafoodNeed, seafoodGet, rewardMoney,
                    rewardStar, customer, isChest, rewardPlus, stage)
    }

    void InitDefault();
    int RewardPlus() const { return rewardPlus; }
    void SetRewardPlus(int value) { rewardPlus = value; }
    std::string RewardMoney() const { return rewardMoney; }
    int RewardStar() const { return rewardStar; }
    bool IsChest() const { return isChest; }
    bool IsPaidFor() const { return isChest || rewardPlus > 1; }  // by a video or a coupon, for its chest or for twice its price
    int GetSeafoodCount() const { return int(seafoodTypes.size()); }
    int GetSeafoodType(int index) const { return int(seafoodTypes.at(size_t(index))); }
    int GetSeafoodNeed(int index) const { return At(seafoodNeed, index); }
    int GetCurrentGet(int index) const { return At(seafoodGet, index); }
    int GetStage(int index) const;  // of what is asked for
    // Progress towards a target, which no order of the desk has: 0 not begun, 1 under way, 2 reached.
    void UpdateInfo(int id, int value, PropInfo info, std::vector<PropInfo> reward, bool IsAuto, int cd);
    int GetStage() const;
    std::string GetSeafoodSprite(int index) const;

private:
    static int At(const std::vector<int>& counts, int index) { return size_t(index) < counts.size() ? counts[size_t(index)] : 0; }  // a damaged record may lack some
};
