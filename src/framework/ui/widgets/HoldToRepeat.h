#pragma once
// What buttons that click again and again while they are held have in common: they click faster the longer they are held,
// and the tutorial can forbid it to all buttons that exist at that moment.
class HoldToRepeat {
public:
    // Of the interval between two clicks.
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
    void Begin();      // the button's life
    bool Get() const;
    void Set(bool can);

private:
    bool canComeBack_;             // the tutorial may also allow it again
    mutable bool can_ = true;
    mutable int heard_ = 0;        // the tutorial's last word, counted
};
