#include "shop/packs/ShopPackageDropHelper.h"

#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"

FIELDS_OF(ShopPackageDropHelper, Component)

void ShopPackageDropHelper::Init(GameObject& end, int count) {
    if (!icons_.empty()) return;
    float left = Need<GameObject>(Object(), "Left")->LocalPosition().x, right = Need<GameObject>(Object(), "Right")->LocalPosition().x;
    std::tie(minX_, maxX_) = std::minmax(left, right);
    GameObject* icon = Need<GameObject>(Object(), "Icon");
    top_ = icon->LocalPosition().y;
    bottom_ = end.LocalPosition().y - Object()->LocalPosition().y;
    for (int i = 0; i < count; ++i) {
        GameObject* copy = icon->Clone(Object());
        copy->SetLocalPosition({minX_, top_, 0});
        copy->SetActive(true);
        icons_.emplace_back(copy);
    }
    OnEnable();
}

void ShopPackageDropHelper::OnEnable() {
    for (size_t i = 0; i < icons_.size(); ++i) Fall(icons_[i], 0.4f * float(i));
}

// Larger sprites fall more slowly.
Routine ShopPackageDropHelper::Fall(Ref<GameObject> icon, float delay) {
    Random& random = Random::Shared();
    Tweens::KillAll(icon.Get());
    co_await Seconds{0.2f};
    while (icon) {
        float size = random.Range(0.5f, 1.0f);
        icon->SetLocalScale(Vector3(size));
        float x = random.Range(minX_, maxX_), wait = random.Range(delay, 2 * delay);
        icon->SetLocalPosition({x, top_, 0});
        icon->SetLocalRotation(Math::FromEuler({0, 0, float(random.Range(0, 60))}));
        float seconds = 3 + 3 * size;
        Tweens::LocalMove(icon.Get(), {x, bottom_, 0}, seconds).SetEase(Ease::Linear).SetDelay(wait);
        co_await Seconds{wait + seconds};
    }
}
