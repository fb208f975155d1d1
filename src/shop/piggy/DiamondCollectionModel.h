#pragma once
// The gem piggy bank: it collects half of the gems that the player spends and ten for each machine that evolves. When it is
// full he has a day to buy what it holds, or a larger one.
#include "core/Kinds.h"
#include "engine/time/DateTime.h"
#include "models/interfaces/IPiggyBank.h"

struct DiamondCollectionInfo;

class DiamondCollectionModel : public IPiggyBank {
public:
    static constexpr int MaxCapcity[] = {300, 400, 500}, DIAMOND_REWARD_COUNT = 2, VIP_REWARD_COUNT = 100;
    static DiamondCollectionModel& Inst();

    int Lv() const;
    bool IsMaxLv() const { return Lv() > 2; }
    int Capacity() const { return GetMaxCapacityByLv(Lv()); }
    int NextLvCapacity() const { return GetMaxCapacityByLv(Lv() + 1); }
    int CurrentDiamond() const;
    bool CanLevelUp() const;  // it is full and may be bought
    DateTime BuyEndTime() const;
    int GetMaxCapacityByLv(int lv) const;

    void AddDiamondCost(int costDiamond) override;
    void AddMachineReward(int rewardDiamond) override;
    void LevelCheck(int lv) override;
    void GetReward(bool isLevelUp, int atLeast);  // what was promised when the player tapped
    void UpdateBuyState();                        // a larger one that he has bought is his in each new game; gems that he didn't buy in time are lost

private:
    static DiamondCollectionInfo& Info();
    void Feed(int& counter, int amount, int collected);
};
