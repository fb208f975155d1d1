#pragma once
// What panels ask of the camera over the world. Without one nothing moves.
#include "engine/Math.h"
#include "engine/scene/Ref.h"

class GameObject;

struct IWorldCamera {
    // Comes close to a point and keeps it in the middle of what a sheet of this height, in design units, leaves free.
    // Fingers don't move the camera until it is released, which takes it back to where it was.
    virtual void FocusOn(Vector3 /*point*/, float /*coveredBelow*/) {}
    virtual void Follow(GameObject& /*moving*/, float /*coveredBelow*/) {}  // the same, and goes with it
    virtual void Release() {}
    virtual void Stay() {}                   // the same, but it only steps back, and keeps the thing in sight
    virtual void GoTo(Vector3 /*point*/) {}  // and stays there
    virtual void StepBack(bool /*away*/) {}  // while clouds close over the world, and when they open
};
