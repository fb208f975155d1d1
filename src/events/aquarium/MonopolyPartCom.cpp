#include "events/aquarium/MonopolyPartCom.h"

#include "core/pools/GameObjectPool.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/assets/Template.h"
#include "engine/data/EnumNames.h"
#include "engine/data/Fields.h"
#include "engine/render/WorldPictures.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"

FIELDS_OF(MonopolyPartCom, Component)

static const std::string CaskAnimationPrefix = "Model_Barrel_Animation_";

void MonopolyPartCom::Awake() {
    item = Need<GameObject>(Object(), "item");
    particle = Need<GameObject>(Object(), "particle");
    animation_ = item->Get<ClipPlayer>();
    _defaultItemPos = item->LocalPosition();
    _defaultItemScale = item->LocalScale();
}

void MonopolyPartCom::ShowItem(bool isShown) {
    if (std::exchange(_isItemShown, isShown) == isShown) return;
    item->SetActive(true);
    Tweens::Scale(item.Get(), isShown ? _defaultItemScale : Vector3(0), 0.2f).OnComplete({this, [this] { item->SetActive(_isItemShown); }});
}

void MonopolyPartCom::SetLv(int lv) {
    GameObject* levels = item->Find("Levels");
    for (int i = 0; GameObject* chest = levels ? levels->Child(i) : nullptr; ++i) chest->SetActive(i == lv);
}

void MonopolyPartCom::PreParticle(bool isOn) {
    for (auto* sparks : particle->GetAllInChildren<Particles>()) {
        if (isOn) sparks->Play();
        else sparks->Stop();
    }
}

float MonopolyPartCom::PlayOpenCaskAnimation() {
    if (!animation_) return 0;
    animation_->Play(CaskAnimationPrefix + "2", 1, 0.1f);
    animation_->Queue(CaskAnimationPrefix + "3");
    return animation_->Length(CaskAnimationPrefix + "2");
}
void MonopolyPartCom::PlayNormalCaskAnimation() {
    if (animation_) animation_->Play(CaskAnimationPrefix + "1", 1, 0.1f);
}

void MonopolyPartCom::ResetItemPosition() {
    item->SetActive(_isItemShown = true);
    item->SetLocalScale(_defaultItemScale);
    item->SetLocalPosition(_defaultItemPos);
    item->SetLocalAngles({0, 0, 0});
}

// ---------------------------------------------------------------- pools
MonopolyPartCom* MonopolySystem::GetMonopolyPartGameObject(MonopolyRewardTypes types) {
    auto& pools = CFramework::PoolManager::inst();
    std::string name(EnumName(types));
    if (!pools.HasPool(name)) pools.AddPool(name, Templates::Find("Aquarium", name));
    GameObject* part = pools.Spawn(name);
    return part ? Need<MonopolyPartCom>(part) : nullptr;
}
void MonopolySystem::RecyclingMonopolyPartGameObject(MonopolyPartCom& target) { CFramework::PoolManager::inst().Despawn(target.Object()); }
