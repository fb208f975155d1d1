#pragma once
// The belt that carries dishes from the cooks past the guests' seats, and empty plates between them. At its end all are washed.
#include <list>

#include "world/production/CasesCom.h"
#include "world/production/SlotBelt.h"

class SushiCom;

class SushiBeltCom : public SlotBelt {
    REFLECTED
public:
    void Init() override;
    float PositionOf(const GameObject& thing) const;  // where the belt comes closest to it, in metres
    void TakeBack(SushiCom& plate, float place);      // as soon as there is room between two dishes
    void Update() override;

protected:
    const char* SplineName() const override { return "MainCurvy"; }
    std::vector<EmptyCaseInfo> SavedCases() override;
    void StoreCases(std::vector<EmptyCaseInfo>) override {}  // dishes don't keep

private:
    Routine Carry(Ref<SushiCom> plate, float place);
    bool IsGap(float place) const;
    std::list<float> returning_;  // where empty plates are on the way
    float speedFactor_ = 1;
};

// A dish: it takes its plate on the belt as a crate takes its slot. Who eats it pays what the cook's bench asks.
class SushiCom : public CasesCom {
    REFLECTED
public:
    void Set(SeafoodType type, int level);  // RestaurantManagerCom has them in pools
    int Level() const { return level_; }
    const BigInteger& reward() const { return reward_; }
    void SetReward(BigInteger reward) { reward_ = std::move(reward); }
    void WaitToSushiBelt(SushiBeltCom& belt, float place);  // it stays where it is until there is room
    void ShowEaten(float left);                             // this part of it is still there; with 0 it is an empty plate
    void OnReachEnd() override;

private:
    BigInteger reward_;
    int level_ = 0;
};
