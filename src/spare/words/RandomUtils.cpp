#include "spare/words/RandomUtils.h"

float RandomUtils::GetRandomSign() { return Random::Shared().Range(-1.0f, 1.0f) >= 0 ? 1.0f : -1.0f; }

Vector3 RandomUtils::GetRandomVector3InLine(Vector3 p1, Vector3 p2) { return p1 + (p2 - p1) * Random::Shared().Range(0.0f, 1.0f); }

Vector3 RandomUtils::GetRandomVector3InCircle(Vector3 pos, float radius) {
    Vector2 point = Random::Shared().InsideUnitCircle() * radius;
    return pos + Vector3(point.x, 0, point.y);
}
