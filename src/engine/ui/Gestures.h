#pragma once
// What fingers do to the world: taps, drags and pinches, only where no widget lies. Positions are pixels.
#include "engine/Math.h"
#include "engine/time/Callback.h"

namespace Gestures {
struct Pinch {
    float factor;    // above 1 the fingers spread
    float pixels;    // by which they opened since the last frame; below 0 they closed
    Vector2 middle;  // between them
};
Signal<Vector2>& OnTap();
Signal<Vector2>& OnTouch();                     // a finger goes down
Signal<Vector2, Vector2>& OnDrag();             // position, way since the last frame; one finger
Signal<Vector2>& OnDragEnd();                   // speed, pixels a second
Signal<const Pinch&>& OnPinch();                // also for each step of a wheel
Signal<>& OnPinchEnd();                         // one of the fingers is gone; comes after each pinch
void RefuseTaps();  // of the fingers that are down now: what they met isn't what shows any more
void Step();
}  // namespace Gestures
