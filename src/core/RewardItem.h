#pragma once
// One reward as tables write it: "18_5_1003" means five cards (18) of manager 1003. The player's income and managers are read through IRewardOwner.
#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "engine/scene/Ref.h"

class ManagerModel;
struct PropInfo;

// What rewards need to know about the player.
struct IRewardOwner {
    virtual BigInteger GetAllMachineIncomePerMin() = 0;
    virtual BigInteger GetAllChristmasMachineIncomePerMin() = 0;
    virtual ManagerModel* GetManagerById(int id) = 0;

protected:
    ~IRewardOwner() = default;
};

class RewardItem {
public:
    ePropId ItemId = ePropId::Money;
    float RewardAmount = 0;
    int ThirdId = -1;  // id of what the reward is about, such as a manager or a town building; -1: none
    std::string RewardAmountString;

    // When the text can't be read, logs it and returns Default(), a reward of 0 coins.
    static RewardItem GetRewardItem(std::string_view str);
    static const RewardItem& Default();
    static constexpr std::string_view DefaultString = "0_0";
    static void SetOwner(Ref<IRewardOwner> owner);

    ePropId GetPropId() const { return ItemId; }
    float GetRewardAmount() const { return RewardAmount; }
    int GetThirdId() const { return ThirdId; }

    void ChangeRewardAmount(int addCount);
    void ChangeRewardPlus(float value);  // multiplies the amount by `value` and rounds it up

    int GetRewardIntAmount();  // rounded up
    BigInteger GetBigIntegerRewardAmount() const;
    std::string GetRewardAmountStr() const;
    // The text that players read. Amounts of the harbour's and the Christmas village's coins are in minutes of income; at least 1000 coins are shown.
    std::string GetRewardStr() const;
    // Finds the manager whose id is ThirdId. When there is none, returns false and sets `manager` to null.
    bool GetManagerModel(ManagerModel*& manager) const;

    // The reward as a PropInfo. That type is only declared in this file, so callers must include PropInfo.h.
    template <class Record = PropInfo>
    auto GetPropInfo() {
        bool isBig = ItemId == ePropId::AquariumMoney || ItemId == ePropId::ChristmasMoney || ItemId == ePropId::LegoLandMoney;
        if (isBig) return Record::GetNew(int(ItemId), GetBigIntegerRewardAmount());
        if (ThirdId != -1) return Record::GetNew(int(ItemId), GetRewardIntAmount(), ThirdId);
        return Record::GetNew(int(ItemId), GetRewardIntAmount());
    }

    // "18_5_1003" again, with the amount rounded to two significant digits. Only manager cards (18) include the third id. Rewards with
    // equal texts are equal.
    std::string ToString() const;
    friend bool operator==(const RewardItem& a, const RewardItem& b) { return a.ToString() == b.ToString(); }

private:
    RewardItem() = default;
};
