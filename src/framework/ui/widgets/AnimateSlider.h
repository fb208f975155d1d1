#pragma once
// Images and bars that move smoothly to a new value.
#include "core/TimeCounter.h"
#include "engine/tween/Ease.h"
#include "engine/ui/Widget.h"

// The movement of a value from `from` to `to`.
struct Glide {
    float from = 0, to = 0, time = 0;  // time: seconds since the movement began
    // Advances by `delta` seconds and returns the new value.
    float Step(float delta, float duration, Ease ease);
};

class AnimateImage : public Image {
    REFLECTED
public:
    bool AnimationPause = false;
    float fillAmount() const { return Image::FillAmount(); }
    void SetFillAmount(float amount);
    void SetAnimateTime(float seconds) { animateTime_ = seconds; }
    bool ForceComplete();  // jumps to the target; false if it was already there
    void Awake() override;
    void Update() override;

private:
    Ease easingMethod_ = Ease::Linear;
    float animateTime_ = 0.2f;
    Glide glide_;
};

// If backgroundSlider_ is set, it moves to a new value first. This slider follows after waitTime_ seconds.
class AnimateSlider : public Slider {
    REFLECTED
public:
    enum class ValueAnimChangeType { ForceComplete, Combine };  // what a new value does to a running animation
    bool AnimationPause = false;
    float value() const { return Slider::Value(); }
    void SetValue(float value);
    void SetValue(float f, bool needAnimation);
    bool StopCurrentAnimation();  // jumps to the target; false if it was already there
    void OnDrag(PointerEvent&) override;
    void Awake() override;
    void Update() override;

private:
    Ease easingMethod_ = Ease::Linear;
    float animateTime_ = 0.2f, waitTime_ = 0.3f;
    ValueAnimChangeType valueAnim_ = ValueAnimChangeType::Combine;
    Ref<Slider> backgroundSlider_;
    TimeCounter m_waitTimer{0.3f, 0};
    Glide glide_;
};
