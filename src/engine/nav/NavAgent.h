#pragma once
// Figures that walk. They find their way on the ground that the scene's NavFloors span around its NavBlocks, and step out
// of each other's way. Whether they have arrived is for the game to test, on the ground plane. Where a scene has no
// floors, they walk straight.
#include <vector>

#include "engine/scene/Object.h"

class NavFloor : public Component {  // a convex piece of ground; corners are local, in a ring
    LISTED
public:
    void OnEnable() override;
    void OnDisable() override;
    std::vector<Vector3> Corners() const;  // in the world

private:
    std::vector<Vector3> corners_;
    Vector2 size_{0, 0};  // or a rectangle round the object
};

class NavBlock : public Component {  // a box that nobody walks through
    LISTED
public:
    void OnEnable() override;
    void OnDisable() override;
    std::vector<Vector3> Corners() const;  // of its foot, in the world

private:
    Vector3 size_{1, 1, 1}, center_{0, 0, 0};
};

class NavAgent : public Component {
    LISTED
public:
    // Does nothing while the agent is off. False when no ground lies near.
    bool WalkTo(Vector3 place);
    bool Warp(Vector3 place);
    void Stop();
    bool IsWalking() const { return walking_; }
    Vector3 Destination() const { return destination_; }
    Vector3 Velocity() const { return velocity_; }

    float Speed() const { return speed_; }
    void SetSpeed(float speed);
    float Radius() const { return radius_; }
    void SetRadius(float radius);
    int Priority() const { return priority_; }  // 0 to 99: those with lower numbers go first
    void SetPriority(int priority);
    void SetFaces(bool faces) { faces_ = faces; }

    void OnEnable() override;
    void OnDisable() override;

private:
    friend struct NavWorld;
    float speed_ = 2, radius_ = 0.35f;
    int priority_ = 50;
    bool faces_ = true, walking_ = false;
    Vector3 destination_{0, 0, 0}, velocity_{0, 0, 0};
    int crowd_ = -1, place_ = -1;
};

namespace Nav {
// The nearest ground, first within 2 units, then 5, then as far as asked; false when there is none.
bool Snap(Vector3 place, Vector3& ground, float farthest = 5);
void Step();
}  // namespace Nav
