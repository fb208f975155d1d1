#pragma once
// Shared by the buttons that click repeatedly while they are held. The longer a button is held, the faster it clicks. The tutorial can
// forbid repeated clicks to all buttons that exist at that moment.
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
    bool canComeBack_;  // whether the tutorial can also allow it again
    mutable bool can_ = true;
    mutable int heard_ = 0;  // number of the tutorial's last message that was applied
};
