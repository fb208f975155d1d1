#include "world/logistics/BaseCarCom.h"

#include "core/OrrinExtension.h"
#include "engine/data/Fields.h"
#include "engine/nav/Spline.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"

FIELDS_OF(BaseCarCom, BaseFSMCom)

// ---------------------------------------------------------------- ways
void BaseCarCom::Stop() {
    leg_.Stop();
    drive_.Kill();
    if (Follower* rider = OnWay()) rider->SetWay(nullptr);
}

Routine BaseCarCom::DriveTo(Vector3 place) {
    Stop();
    return leg_ = Straight(place);
}

Routine BaseCarCom::DriveAlong(Spline* way) {
    Stop();
    return leg_ = Along(way);
}

Routine BaseCarCom::Straight(Vector3 place) {
    constexpr float LongestTurn = 0.75f;
    Vector3 from = Object()->Position(), way(place.x - from.x, 0, place.z - from.z);
    float seconds = glm::length(way) / GetNormalSpeed();
    if (seconds <= 0) co_return;
    Tweens::Rotate(Object(), {0, Math::Degrees(std::atan2(way.x, way.z)), 0}, std::min(seconds, LongestTurn));
    drive_ = Tweens::Move(Object(), from + way, seconds).SetEase(Ease::Linear);
    co_await Until([this] { return !drive_.IsActive(); });
}

Routine BaseCarCom::Along(Ref<Spline> way) {
    if (!way) co_return;
    Vector3 begin = way->PointAt(0);
    co_await Straight(begin);
    if (!way) co_return;
    auto* rider = Object()->GetOrAdd<Follower>();
    rider->SetLoops(false);
    rider->SetFaces(false);  // it steers itself
    rider->SetWay(way.Get());
    rider->SetSpeed(GetNormalSpeed());
    rider->SetPaused(false);
    co_await Until([this] { return !OnWay() || OnWay()->Part() >= 1; });
    rider->SetWay(nullptr);
}

Routine BaseCarCom::TurnTo(float angle, float seconds) {
    Tweens::Rotate(Object(), {0, angle, 0}, seconds);
    co_await Seconds(seconds);
}

// ---------------------------------------------------------------- others
Follower* BaseCarCom::OnWay() const {
    auto* rider = Object()->Get<Follower>();
    return rider && rider->Way() ? rider : nullptr;
}

// Two that stand face to face would wait for each other: then the older one goes.
bool BaseCarCom::IsBlocked() const {
    constexpr float Ahead = 2.6f, Near = 1.5f;
    for (BoxCollider* box : Physics::OverlapSphere(Object()->Position() + Object()->Forward() * Ahead, Near)) {
        auto* other = box->Object()->GetInParent<BaseCarCom>();
        if (other && other != this && !(other->IsHeldBack() && InstanceId() < other->InstanceId())) return true;
    }
    return false;
}

void BaseCarCom::Hold(bool on) {
    on ? drive_.Pause() : drive_.Resume();
    if (Follower* rider = OnWay()) rider->SetPaused(on);
}

// Ways have corners, and begin at one. A car takes its time to turn.
void BaseCarCom::Steer() {
    constexpr float DegreesAMetre = 60;
    Follower* rider = OnWay();
    if (rider && !rider->IsPaused()) OrrinExtension::TurnTowards(Object(), rider->Way()->DirectionAt(rider->Position()), DegreesAMetre * rider->Speed() * Clock::Delta());
}

void BaseCarCom::Update() {
    constexpr float Patience = 5, Gap = 0.25f;
    BaseFSMCom::Update();
    Steer();
    if (!drive_.IsActive() && !OnWay()) {
        heldFor_ = 0;
        return;
    }
    if (heldFor_ > 0) heldFor_ += Clock::Delta();
    if ((free_ -= Clock::Delta()) > 0) return;
    free_ = Gap;
    if (heldFor_ < Patience && IsBlocked()) {
        if (heldFor_ == 0) Hold(true), heldFor_ = Clock::Delta();
    } else if (heldFor_ > 0) {
        free_ = heldFor_ < Patience ? Gap : 2;  // time enough to get past
        heldFor_ = 0;
        Hold(false);
    }
}
