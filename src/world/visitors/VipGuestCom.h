#pragma once
// The base of VIPs on foot. They turn in the direction in which they hop or walk. Derived classes pass taps to the vehicle.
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
