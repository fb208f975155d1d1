#pragma once
// A belt's slot: room for one crate, which rides along with it. The belt moves all its slots evenly; only those that carry
// something are put where they are.
#include "data/records/ChapterInfo.h"
#include "engine/scene/Object.h"

class CasesCom;
class SlotBelt;

class EmptyCasesCom : public Component {
    REFLECTED
public:
    void Init(SlotBelt& belt, int id, float position);
    int PosId() const { return posId_; }
    float Position() const { return position_; }  // metres from the way's beginning

    // False, and nothing happens, when the slot is taken, the crate sits in another one or the scene is being left.
    bool AddCase(CasesCom* cases, bool randomPos, float moveTime);
    CasesCom* RemoveCase();  // stays where it is until the taker moves it; none when there is none
    CasesCom* GetCases() const { return currentCase_.Get(); }
    bool HaveCase() const { return bool(currentCase_); }

    EmptyCaseInfo GetEmptyCaseInfo() const;  // what is saved of it

private:
    friend class SlotBelt;
    void Advance(float way, float length);
    void Place();
    void ReachEnd();
    Ref<SlotBelt> belt_;
    Ref<CasesCom> currentCase_;
    int posId_ = 0;
    float position_ = 0;
    Vector3 ahead_{0, 0, 0};  // where it was last turned to
};
