#include "world/visitors/VipGuestCom.h"

#include "core/OrrinExtension.h"
#include "engine/data/Fields.h"

FIELDS_OF(VipGuestCom, Component)

void VipGuestCom::Hop(Vector3 to, Callback<void()> there) {
    constexpr float Height = 0.9f, Seconds = 0.45f;
    last_ = Object()->Position();
    way_.Kill();
    way_ = Tweens::Jump(Object(), to, Height, 1, Seconds).OnStep({this, &VipGuestCom::TurnAhead}).OnComplete(std::move(there));
}

Tween& VipGuestCom::Walk(std::vector<Vector3> way, float seconds) {
    last_ = Object()->Position();
    way_.Kill();
    return way_ = Tweens::Path(Object(), std::move(way), seconds, {.curved = false}).OnStep({this, &VipGuestCom::TurnAhead});
}

void VipGuestCom::TurnAhead() {
    constexpr float DegreesPerSecond = 420;
    OrrinExtension::TurnAhead(Object(), last_, DegreesPerSecond);
}
