#pragma once
// A customer's request for crates. The Christmas world's variant asks for an item of its own, so users go through the
// operations.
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
    // The stored object names the rewards a second time, ahead of everything else.
    template <class Visit>
    void EachField(Visit&& visit) {
        visit("RewardPlus", rewardPlus);
        visit("RewardMoney", rewardMoney);
        visit("RewardStar", rewardStar);
        FIELDS_EACH(FIELDS_OWN, Value, orderId, TargetProp, RewardValueProps, IsAutoOrder, CD, seafoodTypes, seafoodNeed, seafoodGet, rewardMoney,
                    rewardStar, customer, isChest, rewardPlus)
    }

    OrderInfo() = default;
    OrderInfo(const OrderInfo&) = default;
    OrderInfo& operator=(const OrderInfo&) = default;
    virtual ~OrderInfo() = default;
    virtual void InitDefault();
    virtual int RewardPlus() const { return rewardPlus; }
    virtual void SetRewardPlus(int value) { rewardPlus = value; }
    virtual std::string RewardMoney() const { return rewardMoney; }
    virtual int RewardStar() const { return rewardStar; }
    virtual bool IsChest() const { return isChest; }
    virtual int GetSeafoodCount() const { return int(seafoodTypes.size()); }
    virtual int GetSeafoodType(int index) const { return int(seafoodTypes.at(size_t(index))); }
    virtual int GetSeafoodNeed(int index) const { return seafoodNeed.at(size_t(index)); }
    virtual int GetCurrentGet(int index) const { return seafoodGet.at(size_t(index)); }
    virtual std::string GetSeafoodSprite(int index) const;
};

struct SpecialOrderInfo : OrderInfo {
    int specialSeafoodType = 0;  // Christmas seafood * 3 + process stage - 1
    FIELDS_WITH(OrderInfo, specialSeafoodType)

    void InitDefault() override;
    bool IsChest() const override { return false; }
    int GetSeafoodCount() const override { return 1; }
    int GetSeafoodType(int) const override { return specialSeafoodType; }
    std::string GetSeafoodSprite(int index) const override;
    SpecialSeafoodType GetSpecialSeafoodType() const { return SpecialSeafoodType(specialSeafoodType / 3); }
    ProcessType GetProcessType() const { return ProcessType(specialSeafoodType % 3 + 1); }
};
