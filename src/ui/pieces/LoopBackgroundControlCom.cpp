#include "ui/pieces/LoopBackgroundControlCom.h"

#include "engine/data/Fields.h"
#include "engine/time/Clock.h"
#include "engine/ui/Widget.h"

FIELDS_OF(LoopBackgroundControlCom, Component, drift_, tile_)

void LoopBackgroundControlCom::Fade(float endValue, float fadeTime) {
    _startValue = _currentValue;
    _endValue = endValue;
    _fadeTimer = TimeCounter(fadeTime, 0);
}
// Place the pattern now, because it is drawn before the first Update().
void LoopBackgroundControlCom::OnEnable() { UpdatePattern(); }
void LoopBackgroundControlCom::Update() {
    constexpr float Pace = 0.25f;  // how far _timer advances in a second
    _timer.Step(Clock::RealDelta() * Pace);
    if (_currentValue != _endValue) {
        _fadeTimer.Step(Clock::RealDelta());
        _currentValue = _fadeTimer.IsFinish() ? _endValue : Math::Lerp(_startValue, _endValue, _fadeTimer.CurrentTimePercent());
    }
    UpdatePattern();
}
void LoopBackgroundControlCom::UpdatePattern() {
    auto* picture = Object()->Get<RawImage>();
    if (!picture) return;
    Rect place = Object()->Rect()->Local();
    Vector2 at = drift_ * _timer.CurrentTime();
    picture->SetUvRect({at.x, at.y, place.width / tile_, place.height / tile_});
    picture->SetAlpha(_currentValue);
}
void LoopBackgroundControlCom::OnDisable() { _currentValue = _endValue = Calm; }
