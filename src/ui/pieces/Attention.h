#pragma once
// Draws the eye to a button or a card: it swells three times.
class GameObject;

namespace Attention {
void Pulse(GameObject* object, float size = 1.12f);
}
