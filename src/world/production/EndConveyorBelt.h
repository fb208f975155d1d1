#pragma once
// A room's belt for finished goods. It takes over what the main belts hand on and carries it to the warehouse, or away for money.
#include "core/Kinds.h"
#include "world/production/SlotBelt.h"

class RoomModel;

class EndConveyorBelt : public SlotBelt {
    REFLECTED
public:
    using SlotBelt::Init;
    // The room's belts share one record: this one's begins after those of the belts before it.
    void Init(RoomModel* room, int beltId, size_t firstRecord = 0);
    int SubBeltId() const { return subBeltId_; }  // among the room's end belts
    const std::vector<SeafoodType>& AccessSeafoodType() const { return accessSeafoodType_; }
    CasesCom* tutorialCasesCom() const { return tutorialCase_.Get(); }

protected:
    const char* SplineName() const override { return "EndCurvy"; }
    std::vector<EmptyCaseInfo> SavedCases() override;
    void StoreCases(std::vector<EmptyCaseInfo> cases) override;
    virtual void UpdateBeltSpeed();
    virtual void OnBeforeBoxMoveEnd(const EventArgs& args);
    virtual bool IsCovered(SeafoodType seafood, ProcessType stage) const;  // it leaves in a closed crate
    virtual float PositionOf(int line) const;                              // where a line's crates come on
    virtual bool IsBesideMainBelts() const;                                // else crates slide over to it

private:
    void OnBeforeSpecialBoxMoveEnd(const EventArgs& args);
    void TakeOver(CasesCom& cases, int line, float slide, float time);
    Ref<RoomModel> room_;
    std::vector<SeafoodType> accessSeafoodType_;  // those of the room's wharves unless the scene names others
    float mutifloat_ = 1;
    int subBeltId_ = 0;
    size_t firstRecord_ = 0;
    Ref<CasesCom> tutorialCase_;
};
