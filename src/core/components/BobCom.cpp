// Rocks a little, as boats do on calm water: never so much that the foam round the longest ship goes under.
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
    float t = float(Clock::Now()) + float(Object()->InstanceId() % 17);  // none in step with another
    Object()->SetLocalPosition(rest_ + Vector3(0, 0.10f + 0.05f * std::sin(t * 1.3f), 0));
    Object()->SetLocalRotation(turn_ * Math::FromEuler({0.7f * std::sin(t * 0.9f), 0, 1.2f * std::sin(t * 1.1f)}));
}
