#pragma once
// Figures that walk. They find their way on the ground that the scene's NavFloors span around its NavBlocks, and where
// asked to, step out of each other's way. Where a scene has no floors, they walk straight.
#include <vector>

#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

// A piece of ground; its corners are local, in a ring that may have inlets. Pieces that touch are one ground.
class NavFloor : public Component {
    REFLECTED
public:
    void OnEnable() override;
    void OnDisable() override;
    std::vector<Vector3> Corners() const;  // in the world

private:
    std::vector<Vector3> corners_;
    Vector2 size_{0, 0};  // or a rectangle round the object
};

// A box that nobody walks through. If it is a lane, where people queue, who makes way for nobody does. One that comes or
// goes during play counts half a second later.
class NavBlock : public Component {
    REFLECTED
public:
    void OnEnable() override;
    void OnDisable() override;
    std::vector<Vector3> Corners() const;  // the four of its foot and one of its top, in the world
    bool IsLane() const { return lane_; }

private:
    Vector3 size_{1, 1, 1}, center_{0, 0, 0};
    bool lane_ = false;
};

class NavWalk;

class NavAgent : public Component {
    REFLECTED
public:
    enum class Avoidance : uint8_t { Off, Low, Medium };

    // From where the object is now, at its present height over the ground. The last metre is straight, whoever stands
    // there. Does nothing while the agent is off. False when no ground lies near.
    bool WalkTo(Vector3 place);
    // bool there = co_await agent->Walk(place): false when it came no nearer for two seconds or was sent elsewhere.
    NavWalk Walk(Vector3 place);
    bool Warp(Vector3 place);
    void Stop();  // forgets where it was going
    bool IsWalking() const { return walking_; }
    Vector3 Destination() const;  // where it stands, when it isn't walking
    Vector3 Velocity() const { return velocity_; }
    float Progress() const { return progress_; }  // what it covers of its speed: less than 1 in a throng

    float Speed() const { return speed_; }
    void SetSpeed(float speed);
    float Radius() const { return radius_; }
    void SetRadius(float radius);
    int Priority() const { return priority_; }  // 0 to 99: those with lower numbers go first
    void SetPriority(int priority);
    Avoidance GetAvoidance() const { return avoidance_; }  // of others on his way; nobody pushes who stands
    void SetAvoidance(Avoidance avoidance);
    void SetOrientToPath(bool faces) { faces_ = faces; }

    void OnEnable() override;
    void OnDisable() override;

private:
    friend struct NavWorld;
    friend class NavWalk;
    void End(bool arrived);
    float speed_ = 2, radius_ = 0.35f;
    int priority_ = 50;
    Avoidance avoidance_ = Avoidance::Off;
    bool faces_ = true, walking_ = false, arrived_ = false;
    Vector3 destination_{0, 0, 0}, velocity_{0, 0, 0};
    Vector3 off_{0, 0, 0};  // from its place in the crowd to the object
    float lift_ = 0;        // over the ground
    float progress_ = 1;
    float left_ = 0, waited_ = 0, look_ = 0;  // least way left, seconds since then, and until it is measured again
    uint32_t walk_ = 0;     // how often it was sent or stopped
    int crowd_ = -1, listIndex_ = -1;
    bool isLed_ = false;  // by the crowd; else it only takes up room there
};

class NavWalk {
public:
    explicit NavWalk(NavAgent& agent) : agent_(&agent), id_(agent.Identity()), walk_(agent.walk_) {}
    bool await_ready() const { return !IsMine() || !agent_->walking_; }
    void await_suspend(Routines::Handle waiter) {
        Routines::ResumeIf(waiter.promise(), [](void* walk) { return static_cast<NavWalk*>(walk)->await_ready(); }, this);
    }
    bool await_resume() const { return IsMine() && agent_->arrived_; }

private:
    bool IsMine() const { return Tracked::IsAlive(id_) && agent_->walk_ == walk_; }
    NavAgent* agent_;
    Tracked::Id id_;
    uint32_t walk_;
};

namespace Nav {
// The nearest ground, first within 2 units, then 5, then as far as asked; false when there is none.
bool Snap(Vector3 place, Vector3& ground, float maxDistance = 5);
const std::vector<NavAgent*>& Agents();  // who is on, walking or not
void Step();
}  // namespace Nav
