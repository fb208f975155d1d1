#pragma once
// The fish bus: it drives to the park, lets visitors off and leaves.
#include "core/TimeCounter.h"
#include "engine/scene/Object.h"
#include "engine/time/Callback.h"

class LegoBusCom : public Component {
    REFLECTED
public:
    // `gap`: seconds between two buses. `process`: how many seconds of the first gap have already passed. `startTime` and `endTime`:
    // seconds that the drive in and the drive out take. `waitTime`: seconds from the start of the drive in to the start of the drive out.
    // `countDownEvent` is called when a bus arrives.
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
