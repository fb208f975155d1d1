#pragma once
// One reward as the tables of the event worlds write it: "18_5_1003" is five cards (18) of the manager 1003. Some kinds
// show or pay what the player earns in a while; they ask the player through IRewardOwner.
#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "engine/scene/Ref.h"

class ManagerModel;
struct PropInfo;

// The player, as far as rewards need to know him.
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
    int ThirdId = -1;  // the manager, building or card that the reward is about
    std::string RewardAmountString;

    // A text that can't be read is logged and gives no money.
    static RewardItem GetRewardItem(std::string_view str);
    static const RewardItem& Default();
    static constexpr std::string_view DefaultString = "0_0";
    static void SetOwner(Ref<IRewardOwner> owner);

    ePropId GetPropId() const { return ItemId; }
    float GetRewardAmount() const { return RewardAmount; }
    int GetThirdId() const { return ThirdId; }

    void ChangeRewardAmount(int addCount);
    void ChangeRewardPlus(float value);  // times this, rounded up

    int GetRewardIntAmount();  // rounded up
    BigInteger GetBigIntegerRewardAmount() const;
    std::string GetRewardAmountStr() const;
    // What the player reads. An amount of money counts minutes of income, and is never below 1000.
    std::string GetRewardStr() const;
    // False when the reward names no manager that the player knows.
    bool GetManagerModel(ManagerModel*& manager) const;

    // The record that pays the reward out. Records are unknown here, so the caller includes PropInfo.h.
    template <class Record = PropInfo>
    auto GetPropInfo() {
        bool isBig = ItemId == ePropId::AquariumMoney || ItemId == ePropId::ChristmasMoney || ItemId == ePropId::LegoLandMoney;
        if (isBig) return Record::GetNew(int(ItemId), GetBigIntegerRewardAmount());
        if (ThirdId != -1) return Record::GetNew(int(ItemId), GetRewardIntAmount(), ThirdId);
        return Record::GetNew(int(ItemId), GetRewardIntAmount());
    }

    // "18_5_1003" again, with two digits of the amount; equal texts are equal rewards.
    std::string ToString() const;
    friend bool operator==(const RewardItem& a, const RewardItem& b) { return a.ToString() == b.ToString(); }

private:
    RewardItem() = default;
};
