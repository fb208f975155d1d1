#pragma once
// Moves and turns its object at a constant speed, whatever is in the way.
#include "engine/scene/Object.h"

class RigidBody : public Component {
    REFLECTED
public:
    Vector3 velocity{0, 0, 0};         // metres a second
    Vector3 angularVelocity{0, 0, 0};  // degrees a second around each axis of the world
    void FixedUpdate() override;
};
