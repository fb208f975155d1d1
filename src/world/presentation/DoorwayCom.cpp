#include "world/presentation/DoorwayCom.h"

#include "engine/Context.h"
#include "engine/data/Fields.h"
#include "engine/render/Model.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"

FIELDS_OF(DoorwayCom, Component)

namespace {
struct Doorways {
    std::vector<DoorwayCom*> all;
};
}  // namespace

static constexpr Vector3 Shut{0, 1, 1};

void DoorwayCom::OnEnable() {
    Context::Of<Doorways>().all.push_back(this);
    Object()->SetLocalScale(Shut);
    Need<Model>(Object())->SetVisible(false);
}
void DoorwayCom::OnDisable() {
    std::erase(Context::Of<Doorways>().all, this);
    Tweens::KillAll(Object());
}

void DoorwayCom::OpenAt(Vector3 place, float seconds) {
    constexpr float Near = 1.5f;
    for (DoorwayCom* door : Context::Of<Doorways>().all)
        if (glm::distance(door->Object()->Position(), place) < Near) return door->Open(seconds);
}

// A call while the door is open restarts the time until it closes.
void DoorwayCom::Open(float seconds) {
    constexpr float Swings = 0.2f;
    auto* look = Need<Model>(Object());
    look->SetVisible(true);
    Tweens::KillAll(Object());
    Tweens::Scale(Object(), {1, 1, 1}, Swings);
    Tweens::Scale(Object(), Shut, Swings).SetDelay(seconds + Swings).OnComplete({look, [look] { look->SetVisible(false); }});
}
