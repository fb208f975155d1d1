#pragma once
// Taps, drags and pinches on the world. Fingers that touch a widget don't count. Positions are in pixels.
#include "engine/Math.h"
#include "engine/time/Callback.h"

namespace Gestures {
struct Pinch {
    float factor;    // above 1 when the fingers spread
    float pixels;    // change of the fingers' distance since the last frame; negative when they close
    Vector2 middle;  // between the fingers
};
Signal<Vector2>& OnTap();
Signal<Vector2>& OnTouch();                     // a finger touches the screen
Signal<Vector2, Vector2>& OnDrag();             // [position, movement since the last frame] of a single finger
Signal<Vector2>& OnDragEnd();                   // [speed in pixels a second]
Signal<const Pinch&>& OnPinch();                // also for each step of the mouse wheel
Signal<>& OnPinchEnd();                         // after each step of the wheel, and when a finger has left a pinch
// Ignores taps of the fingers that are on the screen now, because what they have touched is no longer visible.
void RefuseTaps();
void Step();
}  // namespace Gestures
