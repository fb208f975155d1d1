#pragma once
// The pattern that moves endlessly on the panel that covers a change of worlds. It also moves while the game is paused.
#include "core/TimeCounter.h"
#include "engine/scene/Object.h"

class LoopBackgroundControlCom : public Component {
    REFLECTED
public:
    void Fade(float endValue, float fadeTime);  // changes its opacity, starting from the present one
    void OnEnable() override;
    void Update() override;
    void OnDisable() override;

private:
    void UpdatePattern();
    static constexpr float Calm = 0.1f;
    Vector2 drift_{0.16f, 0.1f};  // movement in each unit of _timer; 1 is the picture's size
    float tile_ = 360;            // size of each copy of the picture, in design units
    TimeCounter _timer, _fadeTimer;
    float _currentValue = Calm, _startValue = Calm, _endValue = Calm;
};
