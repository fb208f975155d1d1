#include "framework/ui/widgets/Movers.h"

#include "engine/data/Fields.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"

FIELDS_OF(Turns, Component, speed_)
FIELDS_OF(Rises, Component, height_, seconds_)
FIELDS_OF(Beckons, Component, way_, seconds_)
FIELDS_OF(PopsIn, Component, seconds_, gap_)
FIELDS_OF(Breathes, Component, seconds_)
FIELDS_OF(StandsOn, Component, button_)

void Turns::Update() { Object()->SetLocalAngles({0, 0, std::fmod(Object()->LocalAngles().z + speed_ * Clock::RealDelta(), 360.0f)}); }

void Rises::OnEnable() {
    Tweens::AnchorMove(Object(), Object()->Rect()->AnchoredPosition() + Vector2(0, height_), seconds_)
        .SetEase(Ease::OutCubic)
        .SetUnscaled()
        .OnComplete({this, [this] { onArrived_(); }});
}
void Rises::Stop() { Tweens::KillAll(Object()); }

void Beckons::OnEnable() {
    rest_ = Object()->Rect()->AnchoredPosition();
    Tweens::AnchorMove(Object(), rest_ + way_, seconds_).SetEase(Ease::InOutSine).SetLoops(-1, Loop::Yoyo).SetUnscaled();
}
void Beckons::OnDisable() {
    Tweens::KillAll(Object());
    Object()->Rect()->SetAnchoredPosition(rest_);
}

void PopsIn::OnEnable() {
    Object()->SetLocalScale(Vector3(0));
    Tweens::Scale(Object(), 1, seconds_).SetEase(Ease::OutBack).SetDelay(gap_ * float(Object()->SiblingIndex())).SetUnscaled();
}

void Breathes::Update() {
    time_ = std::fmod(time_ + Clock::RealDelta(), 4 * seconds_);
    float breath = std::sin(time_ / seconds_ * 2 * Math::Pi);
    Object()->SetLocalScale({1 - 0.008f * breath, 1 + 0.02f * breath, 1.0f});
    Object()->SetLocalAngles({0.0f, 0.0f, 1.6f * std::sin(time_ / seconds_ * Math::Pi / 2)});
}

void StandsOn::LateUpdate() {
    if (!button_) return;
    GameObject* below = button_->Object();
    if (!std::exchange(measured_, true)) offset_ = Object()->LocalPosition() - below->LocalPosition();
    Vector3 at = below->LocalPosition() + offset_ * below->LocalScale();
    at.y -= button_->PressDepth();
    if (at != Object()->LocalPosition()) Object()->SetLocalPosition(at);
    if (below->LocalScale() != Object()->LocalScale()) Object()->SetLocalScale(below->LocalScale());
}
