#include "world/logistics/BaseCarCom.h"

#include "core/OrrinExtension.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"

FIELDS_OF(BaseCarCom, BaseFSMCom)

// ---------------------------------------------------------------- ways
static float Length(const BaseCarCom::Way& way) {
    float length = 0;
    for (size_t i = 1; i < way.size(); ++i) length += glm::distance(way[i - 1], way[i]);
    return length;
}

static Vector3 After(const BaseCarCom::Way& way, float metres) {
    for (size_t i = 1; i < way.size(); ++i) {
        float leg = glm::distance(way[i - 1], way[i]);
        if (metres < leg) return glm::mix(way[i - 1], way[i], metres / leg);
        metres -= leg;
    }
    return way.back();
}

void BaseCarCom::Stop() {
    leg_.Stop();
    drive_.Kill();
}

Routine BaseCarCom::Drive(std::vector<Way> ways) {
    Stop();
    return leg_ = Go(std::move(ways));
}

// Who carries something looks out all the time, and so goes first.
Routine BaseCarCom::Go(std::vector<Way> ways) {
    constexpr float Patience = 10, Gap = 0.25f;
    Vector3 here = Object()->Position();
    for (Way& way : ways) {
        way.insert(way.begin(), here);
        for (Vector3& corner : way) corner.y = here.y;
    }
    way_ = ways[0];
    for (double since = Clock::Now(); Clock::Now() - since < Patience;) {
        auto free = std::ranges::find_if(ways, [this](const Way& way) { return !IsBlocked(way); });
        if (free != ways.end()) {
            way_ = *free;
            break;
        }
        co_await Seconds(IsLoaded() ? 0 : Gap);
    }
    drive_ = Tweens::Path(Object(), way_, Length(way_) / GetNormalSpeed(), {.curved = false}).SetEase(Ease::Linear);
    co_await Until([this] { return !drive_.IsActive(); });
}

Routine BaseCarCom::TurnTo(float angle, float seconds) {
    Tweens::Rotate(Object(), {0, angle, 0}, seconds);
    co_await Seconds(seconds);
}

// Ways have corners. A car takes its time to turn.
void BaseCarCom::Update() {
    constexpr float DegreesAMetre = 60;
    BaseFSMCom::Update();
    Vector3 moved = Object()->Position() - std::exchange(before_, Object()->Position());
    if (drive_.IsActive()) OrrinExtension::TurnTowards(Object(), moved, DegreesAMetre * glm::length(moved));
}

// ---------------------------------------------------------------- others
float BaseCarCom::Left() const { return drive_.IsActive() ? drive_.Duration() - drive_.Elapsed() : 0; }
Vector3 BaseCarCom::PlaceIn(float seconds) const {
    return drive_.IsActive() ? After(way_, Length(way_) * (drive_.Elapsed() + seconds) / drive_.Duration()) : Object()->Position();
}

// Who stands too near already may only drive away.
bool BaseCarCom::IsBlocked(const Way& way) const {
    constexpr float Room = 2.7f, Step = 0.1f;
    const float speed = GetNormalSpeed(), time = Length(way) / speed;
    for (const BaseCarCom* other : Object()->Parent()->GetAllInChildren<BaseCarCom>()) {
        if (other == this) continue;
        const float least = std::min(Room, glm::distance(way[0], other->PlaceIn(0)) - 0.01f);
        for (float t = 0; t < std::max(time, other->Left()) + Step; t += Step)
            if (glm::distance(After(way, speed * t), other->PlaceIn(t)) < least) return true;
    }
    return false;
}
