#pragma once
// Keeps its object moving and turning at an even pace, whatever is in the way.
#include "engine/scene/Object.h"

class RigidBody : public Component {
    REFLECTED
public:
    Vector3 velocity{0, 0, 0};         // metres a second
    Vector3 angularVelocity{0, 0, 0};  // degrees a second about each axis of the world
    void FixedUpdate() override;
};
