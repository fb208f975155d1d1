#pragma once
// An end belt of a room. It gets finished crates from the main belts. At its end, they go to the warehouse or are sold.
#include "core/Kinds.h"
#include "world/production/SlotBelt.h"

class RoomModel;

class EndConveyorBelt : public SlotBelt {
    REFLECTED
public:
    using SlotBelt::Init;
    // The end belts of a room share one record. This belt's crates begin at firstRecord, after those of the belts before it.
    void Init(RoomModel* room, int beltId, size_t firstRecord = 0);
    int SubBeltId() const { return subBeltId_; }  // number of this belt among the room's end belts, from 0
    const std::vector<SeafoodType>& AccessSeafoodType() const { return accessSeafoodType_; }
    CasesCom* tutorialCasesCom() const { return tutorialCase_.Get(); }

protected:
    const char* SplineName() const override { return "EndCurvy"; }
    std::vector<EmptyCaseInfo> SavedCases() override;
    void StoreCases(std::vector<EmptyCaseInfo> cases) override;
    virtual void UpdateBeltSpeed();
    virtual void OnBeforeBoxMoveEnd(const EventArgs& args);
    virtual bool IsCovered(SeafoodType seafood, ProcessType stage) const;  // whether the crate is closed on this belt
    virtual float PositionOf(int line) const;                              // where the crates of a line enter, in metres along the belt
    virtual bool IsBesideMainBelts() const;                                // false: crates first slide over to the end belt

private:
    void OnBeforeSpecialBoxMoveEnd(const EventArgs& args);
    void TakeOver(CasesCom& cases, int line, float slide, float time);
    Ref<RoomModel> room_;
    std::vector<SeafoodType> accessSeafoodType_;  // seafoods that it takes; by default those of the room's wharves
    float mutifloat_ = 1;
    int subBeltId_ = 0;
    size_t firstRecord_ = 0;
    Ref<CasesCom> tutorialCase_;
};
