#pragma once
// Progress bars whose foreground changes its size or its fill.
#include "engine/ui/Widget.h"

enum class eProgressDirection { Horizontal_LeftToRight, Horizontal_RightToLeft, Vertical_TopToBottom, Vertical_BottomToTop };
enum class eUGUIProgressBarAnimType { Smooth, Anim, Immediately };

class UGUIProgressBarCom : public Component {
    REFLECTED
public:
    float targetProgress = 0;
    Ref<Text> numberTxt;
    // v: 0 to 1, rounded to hundredths. An empty numStr hides the text, and later calls don't show it again.
    void SetProgress(float v, eUGUIProgressBarAnimType type, const std::string& numStr = "");
    void Awake() override;
    void Update() override;

private:
    bool IsVertical() const { return directionType >= eProgressDirection::Vertical_TopToBottom; }
    float Length() const { return IsVertical() ? fgHeight : fgWidth; }
    float ForegroundSize() const;
    void SetForegroundSize(float size);
    float smooth = 0;  // per frame: units (Anim) or share of the remaining distance (Smooth)
    Ref<Image> fg, bg;
    float fgHeight = 0, fgWidth = 0, currentProgress = 0;
    Color tweenColor{0, 0, 1, 1}, origColor{0, 0, 1, 1};
    eProgressDirection directionType = eProgressDirection::Horizontal_LeftToRight;
    eUGUIProgressBarAnimType animType = eUGUIProgressBarAnimType::Smooth;
};

class UGUIProgressFillBarCom : public Component {
    REFLECTED
public:
    void SetProgress(float v) {
        if (Image* img = Object()->Get<Image>()) img->SetFillAmount(Math::Clamp01(v));
    }
};

// A bar with moving stripes.
class AnimatedProgressbar : public Component {
    REFLECTED
public:
    void Init(float CurFillAmount, float MaxAmount, bool isSet, float Addspeed, float UVspeed);
    float FillAmount() const { return fillAmount_; }
    void SetFillAmount(float amount);
    void Awake() override;
    void Update() override;

private:
    void InitBar();
    Routine Grow();
    bool isNeedSelfInit = false, isSet = false;                          // isSet: the bar doesn't grow automatically
    float maxAmount_ = 1, addSpeed_ = 0, uvSpeed_ = 0, fillAmount_ = 0;  // speeds are per frame
    Ref<RawImage> bar_;
    float m_initUvRectWidth = 0;
    bool m_isInit = false;
};

class AnimatedProgressExample : public Component {
    REFLECTED
public:
    void Awake() override { bar_->Init(fillAmount_, maxAmount_, isSet, addSpeed_, uvSpeed_); }

private:
    Ref<AnimatedProgressbar> bar_;
    bool isSet = false;
    float maxAmount_ = 1, addSpeed_ = 0, uvSpeed_ = 0, fillAmount_ = 0;
};
