#pragma once
// Shared by SurpButton and AdvanceButton, which can click repeatedly while they are held: the longer, the faster.
// Events::OnTutorialForceCloseBtn can forbid repeated clicks on all buttons that exist at that moment.
class HoldToRepeat {
public:
    // Factor on the interval between two clicks.
    float Factor() const { return !fast_ ? 1 : !fastest_ ? 0.5f : 0.25f; }
    void Advance(float delta, float fastAfter, float fastestAfter);
    void Release() { *this = HoldToRepeat(); }

private:
    float held_ = 0;
    bool fast_ = false, fastest_ = false;
};

class ContinuousClick {
public:
    explicit ContinuousClick(bool canComeBack) : canComeBack_(canComeBack) {}
    void Begin();  // call it when the button awakes
    bool Get() const;
    void Set(bool can);

private:
    bool canComeBack_;  // whether OnTutorialForceCloseBtn can also allow repeated clicks again
    mutable bool can_ = true;
    mutable int lastEventCount_ = 0;  // number of OnTutorialForceCloseBtn events when can_ was last set
};
