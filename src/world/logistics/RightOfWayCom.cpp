#include "world/logistics/RightOfWayCom.h"

#include "engine/data/Fields.h"
#include "engine/nav/NavAgent.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "world/logistics/WorkerBaseCom.h"

FIELDS_OF(RightOfWayCom, Component, size_, road_)

void RightOfWayCom::OnEnable() { before_ = Object()->Position(); }
void RightOfWayCom::OnDisable() {
    for (const auto& walker : waiting_)
        if (walker) walker->Halt(false);
    waiting_.clear();
}

// Where it will be within the next seconds, from its tail on.
std::vector<Vector3> RightOfWayCom::WayAhead(Vector3 velocity) const {
    constexpr float SecondsAhead = 2;
    Vector3 at = Object()->Position(), ahead = glm::normalize(velocity) * (size_.y / 2);
    std::vector<Vector3> way{at - ahead, at + ahead};
    float left = glm::length(velocity) * SecondsAhead;
    auto add = [&](Vector3 point) {
        float leg = glm::distance(way.back(), point);
        if (leg > 0 && left > 0) way.push_back(way.back() + (point - way.back()) * std::min(1.0f, left / leg));
        left -= leg;
    };
    // The points that it hasn't passed yet begin with the nearest one before it.
    std::vector<GameObject*> points;
    if (road_) points = road_->Children();
    auto nearest = std::ranges::min_element(points, {}, [at](const GameObject* point) { return glm::distance(point->Position(), at); });
    for (auto point = nearest; point != points.end(); ++point)
        if (glm::dot((*point)->Position() - way.back(), way.back() - way[way.size() - 2]) > 0) add((*point)->Position());
    if (way.size() == 2) add(way.back() + velocity * SecondsAhead);
    return way;
}

// He is about to step onto that way.
bool RightOfWayCom::Stops(const WorkerBaseCom& walker, const std::vector<Vector3>& way, bool isWaiting) const {
    constexpr float Kerb = 2;
    Vector3 at = walker.Object()->Position(), nearest(1e9f);
    for (size_t i = 1; i < way.size(); ++i) {
        Vector3 leg = way[i] - way[i - 1];
        Vector3 point = way[i - 1] + leg * std::clamp(glm::dot(at - way[i - 1], leg) / glm::dot(leg, leg), 0.0f, 1.0f);
        if (glm::distance(point, at) < glm::distance(nearest, at)) nearest = point;
    }
    float off = glm::distance(nearest, at), half = size_.x / 2;
    return off > half && off < half + Kerb && (isWaiting || glm::dot(walker.GetAgent()->Velocity(), nearest - at) > 0);
}

void RightOfWayCom::LateUpdate() {
    constexpr float Slowest = 1, Fastest = 40;  // beyond that it was put somewhere
    if (Clock::Delta() <= 0) return;
    Vector3 velocity = (Object()->Position() - std::exchange(before_, Object()->Position())) / Clock::Delta();
    float speed = glm::length(velocity);
    std::vector<Vector3> way;
    if (speed > Slowest && speed < Fastest) way = WayAhead(velocity);
    std::erase_if(waiting_, [&](const Ref<WorkerBaseCom>& walker) {
        if (walker && Stops(*walker, way, true)) return false;
        if (walker) walker->Halt(false);
        return true;
    });
    if (way.empty()) return;
    for (auto* walker : Scenes::FindAll<WorkerBaseCom>()) {
        const NavAgent* legs = walker->GetAgent();
        if (!legs || !legs->IsWalking() || legs->Speed() <= 0 || !Stops(*walker, way, false)) continue;
        walker->Halt(true);
        waiting_.push_back(walker);
    }
}
