#pragma once
// Draws the eye to something.
#include "engine/Math.h"

class GameObject;

namespace Attention {
// A button or a card swells three times.
void Pulse(GameObject* object, float size = 1.12f);
// What has just changed swells once, away from this point of it. Again and again, it stays large until the last time, and then has its size.
void Swell(GameObject& widget, float size = 1.25f, Vector2 from = {0.5f, 0.5f});
}  // namespace Attention
