#pragma once
// A belt with evenly spaced slots, as many as fit. When a slot reaches the end, its crate leaves, and the empty slot starts again at the
// beginning. The contents of the slots can be saved, in the order of the slots along the belt; derived classes decide where.
#include "engine/scene/Object.h"
#include "world/production/IBelt.h"

class CasesCom;
class EventArgs;
class Spline;
struct EmptyCaseInfo;

class SlotBelt : public Component, public IBelt {
    REFLECTED
public:
    void Init() override;
    EmptyCasesCom* GetEmptyByPos(float pos) override;
    float GetEnterPos(Vector3 nowPosition) override;
    bool IsInit() const { return isInit_; }
    Spline* GetSpline() const { return spline_.Get(); }
    const std::vector<Ref<EmptyCasesCom>>& Slots() const { return slots_; }

    float casesSpeed() const { return speed_; }  // metres a second
    float GetCaseGapTime() const { return gapTime_; }  // seconds between two slots, at the belt's speed in Init()
    float SpeedBuff() const { return speedBuff_; }
    void SetSpeedBuff(float value);

    void ClearBelt();  // removes all crates
    void SaveEmptyCasesData();
    void Update() override;
    static constexpr float MinGap = 0.7f, BaseSpeed = 2;

protected:
    virtual const char* SplineName() const = 0;
    virtual bool Moves() { return true; }
    virtual std::vector<EmptyCaseInfo> SavedCases() = 0;
    virtual void StoreCases(std::vector<EmptyCaseInfo> cases) = 0;
    virtual CasesCom* MakeCase(const EmptyCaseInfo& info);
    float speed_ = BaseSpeed;

private:
    void MakeSlots();
    Ref<Spline> spline_;
    std::vector<Ref<EmptyCasesCom>> slots_;
    float length_ = 0, speedBuff_ = 1, gapTime_ = 0;
    bool isInit_ = false;
};
