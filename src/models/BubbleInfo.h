#pragma once
// Asks the world's main panel to pin a bubble over a thing: EvtDispatcher::Trigger(Events::OnAddBeltBubble, {&info}). Who asks does so
// again with the same Id when something has changed; he keeps only what a slider reads while it shows.
#include "engine/scene/Object.h"

struct BubbleInfo : Tracked {
    int Id = 0, SId = 0;
    Ref<GameObject> target;
    Vector3 offset{0, 0, 0};  // from the target, in the world
    float Scale = 1;
    bool ChangeScale = true;  // grows while the camera comes nearer
};
