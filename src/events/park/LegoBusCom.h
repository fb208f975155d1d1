#pragma once
// The fish bus: it swims up to the park, lets guests off and is gone again.
#include "core/TimeCounter.h"
#include "engine/scene/Object.h"
#include "engine/time/Callback.h"

class LegoBusCom : public Component {
    REFLECTED
public:
    // Seconds between two buses, and those of the first one that have passed already; of the way in and out, and from the beginning of the one
    // to that of the other. Who asks hears when it has arrived.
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
