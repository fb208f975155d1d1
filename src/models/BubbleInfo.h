#pragma once
// A request for a bubble above an object in the world. Send it with the event of its kind, for example
// EvtDispatcher::Trigger(Events::OnAddBeltBubble, {&info}). Some kinds of bubbles change when a request with the same Id is sent again.
// Bubbles copy the request. Only a SliderBubble reads it later, too: its SliderBubbleInfo must exist as long as the bubble is shown.
#include "engine/scene/Object.h"

struct BubbleInfo : Tracked {
    int Id = 0, SId = 0;
    Ref<GameObject> target;
    Vector3 offset{0, 0, 0};  // from the target, in world coordinates
    float Scale = 1;
    bool ChangeScale = true;  // whether the bubble grows when the player zooms in
};
