#pragma once
// The belt that carries dishes from the cooks past the guests' seats. Empty plates ride between them. At its end all dishes and plates are removed.
#include <list>

#include "world/production/CasesCom.h"
#include "world/production/SlotBelt.h"

class SushiCom;

class SushiBeltCom : public SlotBelt {
    REFLECTED
public:
    void Init() override;
    float PositionOf(const GameObject& thing) const;  // metres along the belt to the point nearest to `thing`
    void TakeBack(SushiCom& plate, float place);      // puts an empty plate onto the belt as soon as there is space between two slots
    void Update() override;

protected:
    const char* SplineName() const override { return "MainCurvy"; }
    std::vector<EmptyCaseInfo> SavedCases() override;
    void StoreCases(std::vector<EmptyCaseInfo>) override {}  // dishes aren't saved

private:
    Routine Carry(Ref<SushiCom> plate, float place);
    bool IsGap(float place) const;
    std::list<float> returning_;  // positions of empty plates on the belt
    float speedFactor_ = 1;
};

// A dish. It rides in a slot of the belt like a crate. Its price comes from the cook's bench.
class SushiCom : public CasesCom {
    REFLECTED
public:
    void Set(SeafoodType type, int level);  // RestaurantManagerCom::GetSushi() calls it
    int Level() const { return level_; }
    const BigInteger& reward() const { return reward_; }
    void SetReward(BigInteger reward) { reward_ = std::move(reward); }
    void WaitToSushiBelt(SushiBeltCom& belt, float place);  // the dish stays where it is until there is space
    void ShowEaten(float left);                             // `left`: share of the dish that is left; 0 shows an empty plate
    void OnReachEnd() override;

private:
    BigInteger reward_;
    int level_ = 0;
};
