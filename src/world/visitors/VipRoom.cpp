// Somebody who strolls in a rectangle: walks to a random point, waits ten seconds, and walks on.
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "world/logistics/UncrowdedPosition.h"
#include "world/logistics/WorkerBaseCom.h"

class VipRoom : public WorkerBaseCom {
    REFLECTED
public:
    void Start() override;

private:
    Vector3 GetRandomPos() const;
    Routine Stroll();
    Ref<GameObject> moveBound;  // its two children are opposite corners of the rectangle
};
FIELDS_OF(VipRoom, WorkerBaseCom, moveBound)

void VipRoom::Start() {
    Init(0);
    if (moveBound && moveBound->ChildCount() > 1) Stroll();
}

Vector3 VipRoom::GetRandomPos() const {
    Vector3 a = moveBound->Child(0)->Position(), b = moveBound->Child(1)->Position();
    Random& random = Random::Shared();
    float x = random.Range(std::min(a.x, b.x), std::max(a.x, b.x)), z = random.Range(std::min(a.z, b.z), std::max(a.z, b.z));
    return {x, Object()->Position().y, z};
}

Routine VipRoom::Stroll() {
    constexpr float WaitTime = 10;
    for (;;) {
        co_await Walk(UncrowdedPosition(*Object()->Parent(), *GetAgent(), [this] { return GetRandomPos(); }));
        co_await Seconds(WaitTime);
    }
}
