#include "world/logistics/BaseCarCom.h"

#include "core/OrrinExtension.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"

FIELDS_OF(BaseCarCom, BaseFSMCom)

// ---------------------------------------------------------------- routes
static float Length(const BaseCarCom::Route& route) {
    float length = 0;
    for (size_t i = 1; i < route.size(); ++i) length += glm::distance(route[i - 1], route[i]);
    return length;
}

static Vector3 PointAfter(const BaseCarCom::Route& route, float metres) {
    for (size_t i = 1; i < route.size(); ++i) {
        float leg = glm::distance(route[i - 1], route[i]);
        if (metres < leg) return glm::mix(route[i - 1], route[i], metres / leg);
        metres -= leg;
    }
    return route.back();
}

void BaseCarCom::Stop() {
    leg_.Stop();
    drive_.Kill();
}

Routine BaseCarCom::Drive(std::vector<Route> routes) {
    Stop();
    return leg_ = Go(std::move(routes));
}

// A loaded vehicle checks in every frame whether a route is free, an empty one every 0.25 seconds. So loaded ones usually go first.
Routine BaseCarCom::Go(std::vector<Route> routes) {
    constexpr float Patience = 10, Gap = 0.25f;
    Vector3 here = Object()->Position();
    for (Route& route : routes) {
        route.insert(route.begin(), here);
        for (Vector3& corner : route) corner.y = here.y;
    }
    route_ = routes[0];
    for (double since = Clock::Now(); Clock::Now() - since < Patience;) {
        auto free = std::ranges::find_if(routes, [this](const Route& route) { return !IsBlocked(route); });
        if (free != routes.end()) {
            route_ = *free;
            break;
        }
        co_await Seconds(IsLoaded() ? 0 : Gap);
    }
    drive_ = Tweens::Path(Object(), route_, Length(route_) / GetNormalSpeed(), {.curved = false}).SetEase(Ease::Linear);
    co_await Until([this] { return !drive_.IsActive(); });
}

Routine BaseCarCom::TurnTo(float angle, float seconds) {
    Tweens::Rotate(Object(), {0, angle, 0}, seconds);
    co_await Seconds(seconds);
}

// Limit the turn by the distance covered, because the route has sharp corners.
void BaseCarCom::Update() {
    constexpr float DegreesAMetre = 60;
    BaseFSMCom::Update();
    Vector3 moved = Object()->Position() - std::exchange(before_, Object()->Position());
    if (drive_.IsActive()) OrrinExtension::TurnTowards(Object(), moved, DegreesAMetre * glm::length(moved));
}

// ---------------------------------------------------------------- other vehicles
float BaseCarCom::Left() const { return drive_.IsActive() ? drive_.Duration() - drive_.Elapsed() : 0; }
Vector3 BaseCarCom::PositionAfter(float seconds) const {
    return drive_.IsActive() ? PointAfter(route_, Length(route_) * (drive_.Elapsed() + seconds) / drive_.Duration()) : Object()->Position();
}

// Whether this vehicle would come too near to another one on the route. If they are already too near, it may drive as long as they don't
// come any nearer.
bool BaseCarCom::IsBlocked(const Route& route) const {
    constexpr float Room = 2.7f, Step = 0.1f;
    const float speed = GetNormalSpeed(), time = Length(route) / speed;
    for (const BaseCarCom* other : Object()->Parent()->GetAllInChildren<BaseCarCom>()) {
        if (other == this) continue;
        const float least = std::min(Room, glm::distance(route[0], other->PositionAfter(0)) - 0.01f);
        for (float t = 0; t < std::max(time, other->Left()) + Step; t += Step)
            if (glm::distance(PointAfter(route, speed * t), other->PositionAfter(t)) < least) return true;
    }
    return false;
}
