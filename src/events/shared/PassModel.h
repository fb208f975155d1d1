#pragma once
// A level of a world's pass: how far the player must come for it, its gift for everybody, and the one of the premium track. Here a
// gift is only marked as taken; BattlePass::GetReward pays it as well.
#include "core/RewardItem.h"

class BattlePass;
struct AquariumPassInfo;

class PassModel : public Tracked {
public:
    PassModel(BattlePass& pass, int lv, BigInteger target, const std::string& freeRewards, const std::string& paidRewards);
    BattlePass& Pass;
    const int Lv;
    const BigInteger Target;  // people or coins, as its world counts
    const RewardItem FreeRewardItem, PayRewardItem;

    bool IsFreeGet() const;
    bool IsPayGet() const;
    bool CanGetPass() const;  // it is reached
    bool CanGetFree() const { return !IsFreeGet() && CanGetPass(); }
    bool CanGetPay() const { return !IsPayGet() && CanGetPass(); }  // by who owns the premium track
    bool GetFreeReward();  // false: it can't be taken
    bool GetPayReward();

private:
    AquariumPassInfo& Info() const;
};
