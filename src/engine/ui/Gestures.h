#pragma once
// What fingers do to the world: taps, drags and pinches, only where no widget lies. Positions are pixels.
#include "engine/Math.h"
#include "engine/time/Callback.h"

namespace Gestures {
Signal<Vector2>& OnTap();
Signal<Vector2>& OnTouch();                     // a finger goes down
Signal<Vector2, Vector2>& OnDrag();             // position, way since the last frame; one finger
Signal<Vector2>& OnDragEnd();                   // speed, pixels a second
Signal<float, Vector2>& OnPinch();              // above 1 the fingers spread; middle between them
void Step();
}  // namespace Gestures
