#include "core/components/BobCom.h"

#include "engine/data/Fields.h"
#include "engine/time/Clock.h"

FIELDS_OF(BobCom, Component)

void BobCom::Awake() {
    rest_ = Object()->LocalPosition();
    turn_ = Object()->LocalRotation();
}

void BobCom::Update() {
    float t = float(Clock::Now()) + float(Object()->InstanceId() % 17);  // none in step with another
    Object()->SetLocalPosition(rest_ + Vector3(0, 0.07f * std::sin(t * 1.3f), 0));
    Object()->SetLocalRotation(turn_ * Math::FromEuler({1.1f * std::sin(t * 0.9f), 0, 1.6f * std::sin(t * 1.1f)}));
}
