// Rocks a boat so gently that the foam around it stays above the water.
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"

class BobCom : public Component {
    REFLECTED
public:
    void Awake() override;
    void Update() override;

private:
    Vector3 rest_{0, 0, 0};
    Quaternion turn_{1, 0, 0, 0};
};
FIELDS_OF(BobCom, Component)

void BobCom::Awake() {
    rest_ = Object()->LocalPosition();
    turn_ = Object()->LocalRotation();
}

void BobCom::Update() {
    float t = float(Clock::Now()) + float(Object()->InstanceId() % 17);  // so that boats don't move in step
    Object()->SetLocalPosition(rest_ + Vector3(0, 0.10f + 0.05f * std::sin(t * 1.3f), 0));
    Object()->SetLocalRotation(turn_ * Math::FromEuler({0.7f * std::sin(t * 0.9f), 0, 1.2f * std::sin(t * 1.1f)}));
}
