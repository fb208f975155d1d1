#pragma once
// Pictures and bars whose value glides to where it is set.
#include "core/TimeCounter.h"
#include "engine/tween/Ease.h"
#include "engine/ui/Widget.h"

// The way of one value to its target.
struct Glide {
    float from = 0, to = 0, time = 0;  // time is what has passed of it
    // The value after so many more seconds.
    float Step(float delta, float duration, Ease ease);
};

class AnimateImage : public Image {
    REFLECTED
public:
    bool AnimationPause = false;
    float fillAmount() const { return Image::FillAmount(); }
    void SetFillAmount(float amount);
    void SetAnimateTime(float seconds) { animateTime_ = seconds; }
    bool ForceComplete();  // false when it stood at its target
    void Awake() override;
    void Update() override;

private:
    Ease easingMethod_ = Ease::Linear;
    float animateTime_ = 0.2f;
    Glide glide_;
};

// With a second slider behind it, that one goes first and shows where this one is going.
class AnimateSlider : public Slider {
    REFLECTED
public:
    enum class ValueAnimChangeType { ForceComplete, Combine };  // what a new value does to a running glide
    bool AnimationPause = false;
    float value() const { return Slider::Value(); }
    void SetValue(float value);
    void SetValue(float f, bool needAnimation);
    bool StopCurrentAnimation();  // jumps to the target; false when it stood there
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
