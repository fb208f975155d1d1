#include "world/market/restaurant/RestaurantPreBoxCom.h"

#include "core/components/GridLayoutGroup3DCom.h"
#include "core/pools/GameObjectPool.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "world/production/FishObj.h"

FIELDS_OF(RestaurantPreBoxCom, Component)
FIELDS_OF(RestaurantPreInBoxCom, Component)

// ---------------------------------------------------------------- closed box
GameObject* RestaurantPreBoxCom::Make(SeafoodType type, int count, GameObject* parent) {
    static const std::string Name = "RestaurantPreBox";
    auto& pools = CFramework::PoolManager::inst();
    if (!pools.HasPool(Name)) pools.AddPool(Name, Templates::Find(Name));
    GameObject* box = pools.Spawn(Name);
    if (!box) return nullptr;
    box->SetParent(parent, false);
    box->SetLocalPosition({0, 0, 0});
    box->SetLocalAngles({0, 0, 0});
    box->SetLocalScale({1, 1, 1});
    auto* content = Need<RestaurantPreBoxCom>(box);
    content->type_ = type;
    content->count_ = count;
    return box;
}
void RestaurantPreBoxCom::Remove(GameObject* box) { CFramework::PoolManager::inst().Despawn(box, true); }

bool RestaurantPreBoxCom::Put(GameObject* box, GridLayoutGroup3DCom& heap) {
    if (!box) return false;
    if (heap.AddChild(box)) return true;
    Remove(box);
    return false;
}

// ---------------------------------------------------------------- open box
// Degrees that a flap turns: from leaning outwards until it covers its half of the box.
static constexpr float Fold = 128;

void RestaurantPreInBoxCom::Awake() { Need<GameObject>(Object(), "Tape")->SetLocalScale({1, 1, 0.01f}); }

void RestaurantPreInBoxCom::Set(SeafoodType type, int capacity) {
    Need<FishObj>(Object(), "Fish")->Init(type, capacity);
    count_ = 0;
}

void RestaurantPreInBoxCom::AddCount() { Need<FishObj>(Object(), "Fish")->SetCount(++count_); }

void RestaurantPreInBoxCom::Close(float seconds) {
    Tweens::LocalRotate(Need<GameObject>(Object(), "FlapL"), {0, 0, -Fold}, seconds);
    Tweens::LocalRotate(Need<GameObject>(Object(), "FlapR"), {0, 0, Fold}, seconds);
}
void RestaurantPreInBoxCom::Stretch(float seconds) { Tweens::Scale(Need<GameObject>(Object(), "Tape"), {1, 1, 1}, seconds); }
