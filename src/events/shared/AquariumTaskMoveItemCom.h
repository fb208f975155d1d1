#pragma once
// Announces a mission that is done while its tile is hidden: a copy of the tile flies in, fills its bar, turns into the button for the
// reward, and flies away.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class AquariumTaskItemCom;
class EventMission;

class AquariumTaskMoveItemCom : public Component {
    REFLECTED
public:
    Routine Init(Ref<EventMission> mission, float value, float endValue);  // `value`, `endValue`: heights at which the tile rests and disappears

private:
    Ref<AquariumTaskItemCom> tile;
};
