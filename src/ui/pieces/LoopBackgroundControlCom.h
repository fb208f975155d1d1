#pragma once
// A pattern that moves endlessly behind the panel that covers a change of worlds. It also moves while the game is paused.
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
    void Lay();
    static constexpr float Calm = 0.1f;
    Vector2 drift_{0.16f, 0.1f};  // widths and heights of the picture in each unit of _timer
    float tile_ = 360;            // size of the picture, in units
    TimeCounter _timer, _fadeTimer;
    float _currentValue = Calm, _startValue = Calm, _endValue = Calm;
};
