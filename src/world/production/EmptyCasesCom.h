#pragma once
// A slot of a belt, with space for one crate. Its position always moves with the belt, but its object moves only while the slot has a crate.
#include "data/records/ChapterInfo.h"
#include "engine/scene/Object.h"

class CasesCom;
class SlotBelt;

class EmptyCasesCom : public Component {
    REFLECTED
public:
    void Init(SlotBelt& belt, int id, float position);
    int PosId() const { return posId_; }
    float Position() const { return position_; }  // metres from the beginning of the belt

    // Returns false without an effect if the slot is taken, the crate is null or in a slot, or the player is leaving the scene.
    bool AddCase(CasesCom* cases, bool randomPos, float moveTime);
    CasesCom* RemoveCase();  // doesn't move the crate; null if empty or during a scene change
    CasesCom* GetCases() const { return currentCase_.Get(); }
    bool HaveCase() const { return bool(currentCase_); }

    EmptyCaseInfo GetEmptyCaseInfo() const;  // the data to save

private:
    friend class SlotBelt;
    void Advance(float way, float length);
    void Place();
    void ReachEnd();
    Ref<SlotBelt> belt_;
    Ref<CasesCom> currentCase_;
    int posId_ = 0;
    float position_ = 0;
    Vector3 ahead_{0, 0, 0};  // the direction to which the object was last turned
};
