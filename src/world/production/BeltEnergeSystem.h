#pragma once
// The energy of all wharves' belts, in seconds that they still run; taps fill it. A wharf with a selling manager needs none. The
// chapter's record keeps it.
#include <map>

#include "core/TimeCounter.h"
#include "engine/scene/Ref.h"
#include "models/WharfNumbers.h"

class BeltEnergeSystem : public Tracked {
public:
    static BeltEnergeSystem& Inst();
    void Init();  // once for each scene; until then all belts run
    void CheckTimeCounter() { Init(); }
    bool IsInit() const { return isInit_; }

    TimeCounter* GetTimeCounter(WharfIndex wharf);  // the energy; none for a wharf that isn't here
    const std::map<WharfIndex, TimeCounter>& GetAllTimeCount() const { return energy_; }
    float GetAccTime(WharfIndex wharf) const;       // seconds that the belt still runs at double speed
    float GetAccMaxTime(WharfIndex wharf) const;
    void AddActiveTime(WharfIndex wharf, float time);
    bool GetBeltMoveState(WharfIndex wharf) const;
    bool GetHyperState(WharfIndex wharf) const;     // runs by itself
    static constexpr float Full = 100, ShortRush = 0.5f, LongRush = 5;

private:
    void Step();
    void OnSceneChange();
    std::map<WharfIndex, TimeCounter> energy_, rush_;
    bool isInit_ = false;
};
