#include "framework/ui/widgets/UGUIProgressBarCom.h"

#include "engine/data/Fields.h"
#include "engine/tween/Tween.h"

FIELDS_OF(UGUIProgressBarCom, Component, smooth, fg, bg, fgHeight, fgWidth, numberTxt, directionType)
FIELDS_OF(UGUIProgressFillBarCom, Component)
FIELDS_OF(AnimatedProgressbar, Component, isNeedSelfInit, isSet, maxAmount_, addSpeed_, uvSpeed_, fillAmount_, bar_)
FIELDS_OF(AnimatedProgressExample, Component, bar_, isSet, maxAmount_, addSpeed_, uvSpeed_, fillAmount_)

void UGUIProgressBarCom::Awake() {
    origColor = fg->Color();
    auto lighter = [](float c) { return c + 0.7f * (1 - c); };
    tweenColor = {lighter(origColor.r), lighter(origColor.g), lighter(origColor.b), lighter(origColor.a)};

    UiRect* rect = fg->Object()->MakeRect();
    if (fgWidth == 0) fgWidth = rect->Size().x;
    if (fgHeight == 0) fgHeight = rect->Size().y;
    // Move the pivot to the side from which the bar grows, but keep the bar where the template has it.
    constexpr Vector2 pivots[] = {{0, 0.5f}, {1, 0.5f}, {0.5f, 1}, {0.5f, 0}};
    Vector2 pivot = pivots[int(directionType)], shift = (pivot - rect->Pivot()) * rect->Size();
    rect->SetPivot(pivot);
    rect->SetAnchoredPosition(rect->AnchoredPosition() + shift);
    SetForegroundSize(Length() * currentProgress);
}

float UGUIProgressBarCom::ForegroundSize() const {
    Vector2 size = fg->Object()->MakeRect()->Size();
    return IsVertical() ? size.y : size.x;
}
void UGUIProgressBarCom::SetForegroundSize(float size) {
    UiRect* rect = fg->Object()->MakeRect();
    if (IsVertical()) rect->SetHeight(size);
    else rect->SetWidth(size);
}

void UGUIProgressBarCom::SetProgress(float v, eUGUIProgressBarAnimType type, const std::string& numStr) {
    animType = type;
    if (numberTxt) {
        numberTxt->SetText(numStr);
        if (numStr.empty()) numberTxt->Object()->SetActive(false);
    }
    targetProgress = Math::Clamp01(std::round(v * 100) / 100);
    if (currentProgress != targetProgress) {
        Tweens::KillAll(fg->Object());
        fg->SetColor(tweenColor);
        Tweens::ColorTo(fg.Get(), origColor, 0.7f);
    }
    if (type != eUGUIProgressBarAnimType::Immediately) return;
    SetForegroundSize(Length() * targetProgress);
    currentProgress = targetProgress;
}

void UGUIProgressBarCom::Update() {
    if (currentProgress == targetProgress || animType == eUGUIProgressBarAnimType::Immediately) return;
    float target = targetProgress * Length(), size = ForegroundSize();
    bool arrived = std::abs(currentProgress - targetProgress) < 0.05f;
    if (!arrived && smooth == 0) {
        if (animType == eUGUIProgressBarAnimType::Anim) return;
        arrived = true;
    }
    if (arrived) {
        currentProgress = targetProgress;
        return SetForegroundSize(target);
    }
    if (animType == eUGUIProgressBarAnimType::Anim)
        size += target >= size ? smooth : -smooth;
    else
        size += (target - size) * Math::Clamp01(smooth);
    currentProgress = size / Length();
    SetForegroundSize(size);
}

// ---------------------------------------------------------------- stripes
void AnimatedProgressbar::Awake() {
    if (isNeedSelfInit) InitBar();
}

void AnimatedProgressbar::Init(float cur, float max, bool set, float add, float uv) {
    fillAmount_ = cur;
    maxAmount_ = max;
    isSet = set;
    addSpeed_ = add;
    uvSpeed_ = uv;
    InitBar();
}

void AnimatedProgressbar::InitBar() {
    if (std::exchange(m_isInit, true)) return;
    m_initUvRectWidth = bar_->UvRect().width;
    SetFillAmount(fillAmount_);
    if (!isSet) Grow();
}

void AnimatedProgressbar::SetFillAmount(float amount) {
    InitBar();
    fillAmount_ = Math::Clamp01(amount);
    Vector3 scale = bar_->Object()->LocalScale();
    bar_->Object()->SetLocalScale({fillAmount_, scale.y, scale.z});
    Rect uv = bar_->UvRect();
    uv.width = m_initUvRectWidth * fillAmount_;
    bar_->SetUvRect(uv);
}

Routine AnimatedProgressbar::Grow() {
    while (fillAmount_ < maxAmount_) {
        SetFillAmount(fillAmount_ + addSpeed_);
        co_await NextFrame();
    }
}

void AnimatedProgressbar::Update() {
    Rect uv = bar_->UvRect();
    uv.x -= uvSpeed_;
    bar_->SetUvRect(uv);
}
