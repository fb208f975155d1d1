#pragma once
// An important guest on foot: he hops off what he came with, and turns where his way leads. A tap on him is one on what he came with.
#include <vector>

#include "engine/physics/Collider.h"
#include "engine/tween/Tween.h"

class VipGuestCom : public Component, public IOnClick {
    REFLECTED
protected:
    void Hop(Vector3 to, Callback<void()> onArrival);
    Tween& Walk(std::vector<Vector3> way, float seconds);
    Tween move_;

private:
    void FaceMovement();
    Vector3 last_{0, 0, 0};
};
