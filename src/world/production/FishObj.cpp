#include "world/production/FishObj.h"

#include "engine/data/Fields.h"
#include "engine/render/Model.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "world/production/ArtNames.h"

FIELDS_OF(FishObj, Component)

void FishObj::Init(SeafoodType type, int capacity) {
    load_ = Need<GameObject>(Object(), "Load");
    load_->GetOrAdd<Model>()->SetModel("hopper_load_" + ArtName(type));
    load_->SetActive(false);
    capacity_ = capacity;
    count_ = 0;
}

// The sign appears after a second, because the hopper may be full only for a moment.
void FishObj::ShowFull(GameObject& sign, bool on) {
    constexpr float Patience = 1;
    if (sign.ActiveSelf() == on) return;
    sign.SetActive(on);
    Tweens::KillAll(&sign);
    if (!on) return;
    sign.SetLocalScale(Vector3(0));
    Tweens::Scale(&sign, 1, 0.25f).SetEase(Ease::OutBack).SetDelay(Patience);
}

// A new heap grows from the middle, and an emptied one shrinks towards it.
void FishObj::SetCount(int count) {
    constexpr Vector3 Min{0.4f, 0.05f, 0.4f};
    count = std::clamp(count, 0, capacity_);
    if (!load_) return;
    if (GameObject* sign = Object()->Find("Full")) ShowFull(*sign, count == capacity_);
    GameObject* load = load_.Get();
    Tweens::KillAll(load);
    if (std::exchange(count_, count) == 0 && count > 0 && !load->ActiveSelf()) load->SetLocalScale(Min);
    if (count == 0) {
        Tweens::Scale(load, Min, 0.2f).SetEase(Ease::InQuad).OnComplete({load, [load] { load->SetActive(false); }});
        return;
    }
    load->SetActive(true);
    Tweens::Scale(load, {1, 0.35f + 0.65f * float(count) / float(capacity_), 1}, 0.3f).SetEase(Ease::OutBack);
}
