#pragma once
// A task that is done while the strip is hidden: it flies in, fills its bar, turns into the button for its reward, and flies away.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class AquariumTaskItemCom;
class EventTask;

class AquariumTaskMoveItemCom : public Component {
    LISTED
public:
    Routine Init(Ref<EventTask> task, float value, float endValue);  // the heights where it rests and where it vanishes

private:
    Ref<AquariumTaskItemCom> tile;
};
