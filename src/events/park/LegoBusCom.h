#pragma once
// The fish bus: it swims up to the park, lets guests off and is gone again.
#include "core/TimeCounter.h"
#include "engine/scene/Object.h"
#include "engine/time/Callback.h"

class LegoBusCom : public Component {
    LISTED
public:
    Signal<Vector3> Arrived;  // at its stop
    void SetTimeSpeed(float speed) { timeSpeed_ = speed; }
    void Update() override;

private:
    void BusStart();
    Ref<GameObject> startPathRoot, waitPosition, endPathRoot;
    TimeCounter timer_{40, 39};
    float timeSpeed_ = 1;
};
