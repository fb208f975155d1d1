#pragma once
// The belt of one wharf. It carries raw crates from the hopper past the machines, whose workers take them and put finished ones back.
// Crates leave it at its end. In the harbour it needs energy to run, unless it has a selling manager. A tap makes it faster for a while.
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "models/WharfNumbers.h"
#include "world/production/SlotBelt.h"

class WharfModel;

// The wharf of a main belt, which shows the effects of taps on that belt.
struct IBeltWharf {
    virtual void UpdateBeltMeshBuff(float buff, bool inClick) = 0;
    virtual void OnClickBeltButton() = 0;

protected:
    ~IBeltWharf() = default;
};

class MainConveyorBeltCom : public SlotBelt, public IOnClick {
    REFLECTED
public:
    static constexpr float EnergyOfTap = 5;  // seconds for which a tap keeps the belt running

    void SetBeltId(int wharfId) { beltId_ = wharfId; }  // call it before Init(); ids begin with 1
    int BeltId() const { return beltId_; }
    using SlotBelt::Init;
    void Init(IBeltWharf* wharf);

    bool IsMoving() { return Moves(); }
    // Whether the player is tapping the belt, or it has stopped and needs a tap.
    bool IsTurnedByHand() { return !IsMoving() || Clock::RealNow() < tapped_ + TappingSeconds; }
    void OnClick() override;
    virtual void UpdateBeltBuff();

    // Makes the crate that the restaurant's tutorial follows.
    void GenerateFish(float enterPos);
    CasesCom* GetRestaurantTutorialFish() const { return tutorialFish_.Get(); }
    void Update() override;

protected:
    const char* SplineName() const override { return "MainCurvy"; }
    virtual WharfModel* Model() const;
    bool Moves() override;
    std::vector<EmptyCaseInfo> SavedCases() override;
    void StoreCases(std::vector<EmptyCaseInfo> cases) override;
    Ref<IBeltWharf> wharf_;

private:
    static constexpr float RefreshGap = 0.25f;
    WharfIndex Key() const { return WharfIndex(beltId_ - 1); }
    int beltId_ = 0;
    static constexpr double TappingSeconds = 1.5;  // seconds after a tap for which the player counts as tapping
    double refreshed_ = -1, tapped_ = -TappingSeconds;
    Ref<CasesCom> tutorialFish_;
};
