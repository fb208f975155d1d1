#include "events/aquarium/MonopolyNode.h"

#include "engine/anim/ClipPlayer.h"
#include "engine/assets/Template.h"
#include "engine/data/EnumNames.h"
#include "engine/render/WorldPictures.h"
#include "engine/tween/Tween.h"

void MonopolyNode::Dress(MonopolyRewardTypes type, int chestLevel) {
    if (thing_ && type_ == type && chestLevel_ == chestLevel) return;
    if (thing_) thing_->Destroy();
    type_ = type;
    chestLevel_ = chestLevel;
    const Template* look = Templates::Find("Aquarium", EnumName(type));
    thing_ = look ? look->Build(place_.Get()) : nullptr;
    if (!thing_) return;
    ShowParticle(false);
    if (GameObject* levels = Part("item/Levels"))
        for (int i = 0; GameObject* chest = levels->Child(i); ++i) chest->SetActive(i == chestLevel);
    BeginIdle();
}

void MonopolyNode::BeginIdle() {
    GameObject* item = Part("item");
    if (!item) return;
    if (type_ == MonopolyRewardTypes::FishCard || type_ == MonopolyRewardTypes::Key)
        Tweens::LocalMove(item, {0, 0.5f, 0}, 1.5f).SetRelative().SetEase(Ease::Linear).SetLoops(-1, Loop::Yoyo);
    if (type_ == MonopolyRewardTypes::Star) Tweens::LocalRotate(item, {0, 360, 0}, 3.6f, Tweens::Turn::Relative).SetEase(Ease::Linear).SetLoops(-1, Loop::Incremental);
}

void MonopolyNode::ShowItem(bool isShown) {
    if (GameObject* item = Part("item")) item->SetActive(isShown);
}

void MonopolyNode::ShowParticle(bool isOn) {
    GameObject* particle = Part("particle");
    if (!particle) return;
    if (isOn) particle->SetActive(true);
    for (auto* sparks : particle->GetAllInChildren<Particles>()) isOn ? sparks->Play() : sparks->Stop();
    if (!isOn && !particle->GetInChildren<Particles>()) particle->SetActive(false);
}

float MonopolyNode::PlayOpenCaskAnimation() {
    GameObject* item = Part("item");
    auto* clips = item ? item->Get<ClipPlayer>() : nullptr;
    if (!clips) return 0;
    clips->Play("Model_Barrel_Animation_2", 1, 0.1f);
    clips->Queue("Model_Barrel_Animation_3");
    return clips->Length("Model_Barrel_Animation_2");
}
void MonopolyNode::PlayNormalCaskAnimation() {
    GameObject* item = Part("item");
    if (auto* clips = item ? item->Get<ClipPlayer>() : nullptr) clips->Play("Model_Barrel_Animation_1", 1, 0.1f);
}

void MonopolyNode::Shake() {
    constexpr float Half = 0.3f;
    Tweens::CompleteAll(place_.Get());
    Tweens::LocalMove(place_.Get(), {0, -0.5f, 0}, Half).SetRelative().SetEase(Ease::InOutSine).SetLoops(2, Loop::Yoyo);
}
