#pragma once
// A customer's order for crates.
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
    std::string rewardMoney;  // minutes of income, with one decimal
    int rewardStar = 0;
    std::string customer;
    bool isChest = false;
    int rewardPlus = 0;
    // Product that the order asks for. Raw: the highest product of the seafood's line.
    ProcessType stage = ProcessType::Raw;
    // Saved games contain the three rewards twice: first under capitalised names, and again among the other fields.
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
    // Whether the order brings a chest or a doubled reward. Most players pay for these with a video or a coupon. Valid only once the order
    // is accepted.
    bool IsPaidFor() const { return isChest || rewardPlus > 1; }
    int GetSeafoodCount() const { return int(seafoodTypes.size()); }
    int GetSeafoodType(int index) const { return int(seafoodTypes.at(size_t(index))); }
    int GetSeafoodNeed(int index) const { return At(seafoodNeed, index); }
    int GetCurrentGet(int index) const { return At(seafoodGet, index); }
    int GetStage(int index) const;  // product that the order asks for
    // Sets a target and the progress towards it. Orders at the desk have no target. GetStage() returns 0 for not started, 1 for started, 2
    // for reached.
    void UpdateInfo(int id, int value, PropInfo info, std::vector<PropInfo> reward, bool IsAuto, int cd);
    int GetStage() const;
    std::string GetSeafoodSprite(int index) const;

private:
    // 0 if a damaged record lacks the entry.
    static int At(const std::vector<int>& counts, int index) { return size_t(index) < counts.size() ? counts[size_t(index)] : 0; }
};
