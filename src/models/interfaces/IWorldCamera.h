#pragma once
// Moves the camera of the world, mostly for panels. Without a camera, these functions do nothing.
#include "engine/Math.h"
#include "engine/scene/Ref.h"

class GameObject;

struct IWorldCamera {
    // Moves close to a point, which is then in the middle of the area above a panel. coveredBelow is the panel's height in design units.
    // The player can't move the camera until Release() or Stay(). Release() moves it back to its previous position.
    virtual void FocusOn(Vector3 /*point*/, float /*coveredBelow*/) {}
    virtual void Follow(GameObject& /*moving*/, float /*coveredBelow*/) {}  // like FocusOn(), for a moving object
    virtual void Release() {}
    // Ends FocusOn() or Follow() like Release(), but only zooms out and keeps the object in view.
    virtual void Stay() {}
    virtual void GoTo(Vector3 /*point*/) {}  // moves to a point and stays there
    // Zooms out while clouds cover the world, and in when they open.
    virtual void StepBack(bool /*away*/) {}
};
