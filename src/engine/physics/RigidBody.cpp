#include "engine/physics/RigidBody.h"

#include "engine/data/Fields.h"
#include "engine/time/Clock.h"

FIELDS_OF(RigidBody, Component, velocity, angularVelocity)

void RigidBody::FixedUpdate() {
    GameObject& body = *Object();
    body.SetPosition(body.Position() + velocity * Clock::FixedStep);
    float speed = glm::length(angularVelocity);
    if (speed > 0) body.SetRotation(glm::angleAxis(Math::Radians(speed * Clock::FixedStep), angularVelocity / speed) * body.Rotation());
}
