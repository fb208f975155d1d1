#pragma once
// A timer with a duration. Its owner must call Step() to let time pass.
#include "engine/time/Callback.h"

class TimeCounter {
public:
    // Called with the new time whenever the time is set.
    Callback<void(float)> onCurrentTimeChanged;

    TimeCounter() = default;
    TimeCounter(float maxTime, float currentTime) : _maxTime(maxTime), _currentTime(currentTime) {}

    void Step(float step) { SetCurrentTime(_currentTime + step); }
    bool IsFinish() const { return _maxTime <= _currentTime; }
    void Reset() { SetCurrentTime(0); }

    float MaxTime() const { return _maxTime; }
    void SetMaxTime(float max) { _maxTime = max; }
    float CurrentTime() const { return _currentTime; }
    void SetCurrentTime(float time) {
        _currentTime = time;
        if (onCurrentTimeChanged) onCurrentTimeChanged(time);
    }
    float LeftTime() const { return _maxTime - _currentTime; }
    // From 0 to 1; 1 when there is no duration.
    float CurrentTimePercent() const { return _maxTime == 0 ? 1 : Math::Clamp01(_currentTime / _maxTime); }
    float LeftTimePercent() const { return _maxTime == 0 ? 0 : Math::Clamp01(LeftTime() / _maxTime); }

private:
    float _maxTime = 0;
    float _currentTime = 0;
};
