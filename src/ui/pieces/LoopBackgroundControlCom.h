#pragma once
// A pattern that drifts on without an end, behind a curtain; it also moves while the game stands still.
#include "core/TimeCounter.h"
#include "engine/scene/Object.h"

class LoopBackgroundControlCom : public Component {
    REFLECTED
public:
    void Fade(float endValue, float fadeTime);  // how much of it is seen, from what it is now
    void OnEnable() override;
    void Update() override;
    void OnDisable() override;

private:
    void Lay();
    static constexpr float Calm = 0.1f;
    Vector2 drift_{0.16f, 0.1f};  // rounds of the picture in a unit of its clock
    float tile_ = 360;            // design units
    TimeCounter _timer, _fadeTimer;
    float _currentValue = Calm, _startValue = Calm, _endValue = Calm;
};
