#include "core/OrrinExtension.h"

#include "engine/time/Clock.h"

void OrrinExtension::IterateGameObject(ObjectArg go, const std::function<void(GameObject*)>& handle) {
    std::deque<GameObject*> waiting = {go};
    while (!waiting.empty()) {
        GameObject* object = waiting.front();
        waiting.pop_front();
        for (GameObject* child : object->Children()) waiting.push_back(child);
        if (handle) handle(object);
    }
}

void OrrinExtension::LookAtXZ(ObjectArg trans, Vector3 target) { trans->LookAt({target.x, trans->Position().y, target.z}); }
void OrrinExtension::LookAtXZLerp(ObjectArg trans, Vector3 target, float lerp) {
    LookAtLerp(trans, {target.x, trans->Position().y, target.z}, lerp);
}
// Turns in the shorter direction. `lerp` is the share of the turn: 0 doesn't turn, 1 looks at the target.
void OrrinExtension::LookAtLerp(ObjectArg trans, Vector3 target, float lerp) {
    Quaternion before = trans->Rotation();
    trans->LookAt(target);
    Quaternion after = trans->Rotation();
    if (glm::dot(before, after) < 0) after = -after;
    trans->SetRotation(glm::normalize(before + (after - before) * Math::Clamp01(lerp)));
}

void OrrinExtension::TurnTowards(ObjectArg trans, Vector3 direction, float degrees) {
    if (glm::dot(direction, direction) < 1e-10f) return;
    Quaternion now = trans->Rotation(), wanted = Math::LookRotation(direction);
    float apart = Math::Degrees(2 * std::acos(std::min(1.0f, std::abs(glm::dot(now, wanted)))));
    trans->SetRotation(apart > degrees ? glm::slerp(now, wanted, degrees / apart) : wanted);
}

void OrrinExtension::FaceMovement(ObjectArg trans, Vector3& last, float degreesPerSecond) {
    Vector3 here = trans->Position(), step = here - std::exchange(last, here);
    TurnTowards(trans, {step.x, 0, step.z}, degreesPerSecond * Clock::Delta());
}

bool OrrinExtension::IsPointOnEdge(Vector2 p, Vector2 a, Vector2 b, float epsilon) {
    Vector2 edge = b - a;
    float length2 = glm::dot(edge, edge);
    if (length2 == 0) return false;
    Vector2 away = p - (a + edge * Math::Clamp01(glm::dot(p - a, edge) / length2));
    return glm::dot(away, away) < epsilon * epsilon;
}

bool OrrinExtension::IsInArea(Vector3 p, const std::vector<Vector3>& polygon) {
    if (polygon.size() < 3) return false;
    Vector2 point = IgnoreY(p), min = IgnoreY(polygon[0]), max = min;
    for (const Vector3& corner : polygon) {
        min = glm::min(min, IgnoreY(corner));
        max = glm::max(max, IgnoreY(corner));
    }
    if (point.x < min.x || point.x > max.x || point.y < min.y || point.y > max.y) return false;

    bool isInside = false;
    for (size_t i = 0, j = polygon.size() - 1; i < polygon.size(); j = i++) {
        Vector2 a = IgnoreY(polygon[i]), b = IgnoreY(polygon[j]);
        if (IsPointOnEdge(point, a, b, 0.01f)) return true;
        bool isCrossed = (a.y > point.y) != (b.y > point.y);
        if (isCrossed && point.x <= a.x + (point.y - a.y) * (b.x - a.x) / (b.y - a.y)) isInside = !isInside;
    }
    return isInside;
}
