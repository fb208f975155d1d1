#include "world/production/FishObj.h"

#include "engine/data/Fields.h"
#include "engine/render/Model.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "world/production/ArtNames.h"

FIELDS_OF(FishObj, Component)

void FishObj::Init(SeafoodType type, int most) {
    load_ = Need<GameObject>(Object(), "Load");
    load_->GetOrAdd<Model>()->SetModel("hopper_load_" + ArtName(type));
    most_ = most;
    SetCount(0);
}

// The belt may take the next one at once: that's no reason for a sign to flash up.
void FishObj::ShowFull(GameObject& sign, bool on) {
    constexpr float Patience = 1;
    if (sign.ActiveSelf() == on) return;
    sign.SetActive(on);
    Tweens::KillAll(&sign);
    if (!on) return;
    sign.SetLocalScale(Vector3(0));
    Tweens::Scale(&sign, 1, 0.25f).SetEase(Ease::OutBack).SetDelay(Patience);
}

void FishObj::SetCount(int count) {
    count = std::clamp(count, 0, most_);
    if (!load_) return;
    float height = 0.35f + 0.65f * float(count) / float(most_);
    load_->SetActive(count > 0);
    if (GameObject* sign = Object()->Find("Full")) ShowFull(*sign, count == most_);
    Tweens::KillAll(load_.Get());
    if (std::exchange(count_, count) == 0) load_->SetLocalScale({1, 0.05f, 1});
    Tweens::Scale(load_.Get(), {1, height, 1}, 0.3f).SetEase(Ease::OutBack);
}
