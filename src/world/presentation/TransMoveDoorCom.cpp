#include "world/presentation/TransMoveDoorCom.h"

#include "engine/data/Fields.h"
#include "engine/tween/Tween.h"

FIELDS_OF(TransMoveDoorCom, Component, LeftDoor_, RightDoor_)

void TransMoveDoorCom::Start() {
    auto add = [this](const Ref<GameObject>& door, float way) {
        if (door) leaves_.push_back({door, door->LocalPosition(), door->LocalPosition() + Vector3(0, 0, way)});
    };
    add(LeftDoor_, -2);
    add(RightDoor_, 2);
}

void TransMoveDoorCom::OnTriggerEnter(Collider& other) {
    inside_.push_back(&other);
    Slide(true);
}
void TransMoveDoorCom::OnTriggerExit(Collider& other) { Forget([&](const Ref<Collider>& guest) { return guest == &other; }); }

// Forgets destroyed colliders, because they cause no OnTriggerExit().
void TransMoveDoorCom::Update() { Forget([](const Ref<Collider>& guest) { return !guest; }); }

template <class Test>
void TransMoveDoorCom::Forget(Test test) {
    if (std::erase_if(inside_, test) > 0 && inside_.empty()) Slide(false);
}

void TransMoveDoorCom::Slide(bool open) {
    for (const Leaf& leaf : leaves_) {
        if (!leaf.object) continue;
        Tweens::KillAll(leaf.object.Get());
        Tweens::LocalMove(leaf.object.Get(), open ? leaf.open : leaf.closed, 0.5f).SetEase(Ease::Linear);
    }
}
