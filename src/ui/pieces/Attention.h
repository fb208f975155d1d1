#pragma once
// Draws the eye to something.
class GameObject;

namespace Attention {
// A button or a card swells three times.
void Pulse(GameObject* object, float size = 1.12f);
// What has just changed swells once. Again and again, it stays large until the last time, and then has its size.
void Swell(GameObject* object, float size = 1.25f);
}  // namespace Attention
