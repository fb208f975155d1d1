/*
 * Keeps one movement at a time in move_: a hop or a walk ends the former tween, and each step of
 * the new one calls FaceMovement, which turns the object with the help of last_.
 */
#include "world/visitors/VipGuestCom.h"

#include "core/OrrinExtension.h"
#include "engine/data/Fields.h"

FIELDS_OF(VipGuestCom, Component)

void VipGuestCom::Hop(Vector3 to, Callback<void()> onArrival) {
    constexpr float Height = 0.9f, Seconds = 0.45f;
    last_ = Object()->Position();
    move_.Kill();
    move_ = Tweens::Jump(Object(), to, Height, 1, Seconds).OnStep({this, &VipGuestCom::FaceMovement}).OnComplete(std::move(onArrival));
}

Tween& VipGuestCom::Walk(std::vector<Vector3> way, float seconds) {
    // Until it is set here, last_ may still hold a position from an earlier movement.
    last_ = Object()->Position();
    move_.Kill();
    return move_ = Tweens::Path(Object(), std::move(way), seconds, {.curved = false}).OnStep({this, &VipGuestCom::FaceMovement});
}

void VipGuestCom::FaceMovement() {
    constexpr float DegreesPerSecond = 420;
    OrrinExtension::FaceMovement(Object(), last_, DegreesPerSecond);
}
