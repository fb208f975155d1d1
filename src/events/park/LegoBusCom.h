#pragma once
// The fish bus: it drives to the park, lets visitors off and leaves.
#include "core/TimeCounter.h"
#include "engine/scene/Object.h"
#include "engine/time/Callback.h"

class LegoBusCom : public Component {
    REFLECTED
public:
    // `gap`: seconds between two buses. `process`: how many of them have already passed for the first bus. `startTime` and `endTime`: seconds of the
    // way in and out. `waitTime`: seconds from the start of the way in to the start of the way out. `countDownEvent` is called when a bus arrives.
    void Initialize(float gap, float process, Callback<void()> countDownEvent, float startTime, float endTime, float waitTime);
    void SetTimeSpeed(float timeSpeed) { _timeSpeed = timeSpeed; }
    void Update() override;

private:
    void BusStart();
    Ref<GameObject> startPathRoot, waitPosition, endPathRoot;
    TimeCounter _timer{40, 0};
    Callback<void()> _onTimerCountDown;
    float _startPathTime = 5, _endPathTime = 5, _waitTime = 5, _timeSpeed = 1;
};
