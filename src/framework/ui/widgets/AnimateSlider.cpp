#include "framework/ui/widgets/AnimateSlider.h"

#include "core/ExpansionMethod.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"

FIELDS_OF(AnimateImage, Image, easingMethod_, animateTime_)
FIELDS_OF(AnimateSlider, Slider, easingMethod_, animateTime_, waitTime_, valueAnim_, backgroundSlider_)

float Glide::Step(float delta, float duration, Ease ease) {
    time += delta;
    float t = time / duration;
    if (t >= 0 && t <= 1) return ExpansionMethod::GetInterpolation(from, to, t, ease);
    time = 0;
    return to;
}

// ---------------------------------------------------------------- image
void AnimateImage::Awake() { glide_.from = glide_.to = fillAmount(); }

// If the fill is still moving, it reaches the new target in the remaining time.
void AnimateImage::SetFillAmount(float amount) {
    glide_.from = fillAmount();
    glide_.to = amount;
    if (draw_ != Draw::Filled) Image::SetFillAmount(amount);
}

bool AnimateImage::ForceComplete() {
    if (fillAmount() == glide_.to) return false;
    Image::SetFillAmount(glide_.to);
    glide_.time = 0;
    return true;
}

void AnimateImage::Update() {
    if (draw_ != Draw::Filled || AnimationPause || fillAmount() == Math::Clamp01(glide_.to)) return;
    Image::SetFillAmount(glide_.Step(Clock::Delta(), animateTime_, easingMethod_));
}

// ---------------------------------------------------------------- slider
void AnimateSlider::Awake() {
    Slider::Awake();
    glide_.from = glide_.to = value();
    m_waitTimer.SetMaxTime(waitTime_);
}

void AnimateSlider::SetValue(float to) {
    if (valueAnim_ == ValueAnimChangeType::ForceComplete)
        StopCurrentAnimation();
    else
        glide_.time = 0;
    glide_.from = value();
    glide_.to = to;
    if (!backgroundSlider_) return;
    backgroundSlider_->SetRange(Min(), Max());
    if (auto* animated = dynamic_cast<AnimateSlider*>(backgroundSlider_.Get()))
        animated->SetValue(to);
    else
        backgroundSlider_->SetValue(to);
    AnimationPause = true;
    m_waitTimer.Reset();
}

void AnimateSlider::SetValue(float f, bool needAnimation) {
    if (needAnimation) return SetValue(f);
    glide_.to = f;
    Slider::SetValue(f);
    if (auto* animated = dynamic_cast<AnimateSlider*>(backgroundSlider_.Get())) animated->SetValue(f, false);
}

bool AnimateSlider::StopCurrentAnimation() {
    if (value() == std::clamp(glide_.to, Min(), Max())) return false;
    Slider::SetValue(glide_.to);
    glide_.time = 0;
    if (auto* animated = dynamic_cast<AnimateSlider*>(backgroundSlider_.Get())) animated->StopCurrentAnimation();
    return true;
}

// The slider stays where a finger moves it.
void AnimateSlider::OnDrag(PointerEvent& e) {
    float before = value();
    Slider::OnDrag(e);
    if (value() != before) glide_.to = value();
}

void AnimateSlider::Update() {
    Slider::Update();
    m_waitTimer.Step(Clock::Delta());
    if (AnimationPause && !m_waitTimer.IsFinish()) return;
    AnimationPause = false;
    if (value() == std::clamp(glide_.to, Min(), Max())) return;
    Slider::SetValue(glide_.Step(Clock::Delta(), animateTime_, easingMethod_));
}
