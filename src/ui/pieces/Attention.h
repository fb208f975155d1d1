#pragma once
// Animations that draw attention to something.
#include "engine/Math.h"

class GameObject;

namespace Attention {
// Makes a button or a card larger and normal again, three times.
void Pulse(GameObject* object, float size = 1.12f);
// Enlarges something that has just changed, once, with `from` as its fixed point. It can be called repeatedly: the widget always returns to
// its normal size.
void Swell(GameObject& widget, float size = 1.25f, Vector2 from = {0.5f, 0.5f});
}  // namespace Attention
