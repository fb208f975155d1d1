#include "events/shared/DiceCom.h"

#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/render/Model.h"
#include "engine/tween/Tween.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"

FIELDS_OF(DiceCom, Component, dice_)

namespace {
// A clip, and for each die the texture offset that shows a 1 on top when the clip ends.
struct DiceAnimationData {
    const char* Name;
    float DiceOffsets[4];
};
constexpr DiceAnimationData Pairs[] = {
    {"Dice_Animation2_1", {0.67f, 0.67f}}, {"Dice_Animation2_2", {0.67f, 0.5f}},  {"Dice_Animation2_3", {0.83f, 0.83f}}, {"Dice_Animation2_4", {0.83f, 0.83f}},
    {"Dice_Animation2_5", {0.17f, 0}},     {"Dice_Animation2_6", {0.67f, 0.83f}}, {"Dice_Animation2_7", {0.83f, 0.67f}}, {"Dice_Animation2_8", {0.5f, 0.83f}},
    {"Dice_Animation2_9", {0.33f, 0}},     {"Dice_Animation2_10", {0.83f, 0.83f}},
};
constexpr DiceAnimationData Fours[] = {
    {"Dice_Animation3_1", {0.33f, 0.16f, 0.16f, 0}},
    {"Dice_Animation3_2", {0.83f, 0.5f, 0.33f, 0}},
    {"Dice_Animation3_3", {0.33f, 0.5f, 0.5f, 0.16f}},
    {"Dice_Animation3_4", {0, 0.33f, 0, 0.83f}},
};
template <size_t N>
const DiceAnimationData& AnyOf(const DiceAnimationData (&throws)[N]) {
    return throws[Random::Shared().Range(0, int(N))];
}
}  // namespace

void DiceCom::Awake() {
    animation_ = Object()->Get<ClipPlayer>();
    Show(false);
}

void DiceCom::Show(bool isShown) {
    for (const auto& die : dice_) {
        if (!die) continue;
        Tweens::KillAll(die->Object());
        die->Object()->SetLocalScale(Vector3(1));
        die->SetVisible(isShown);
    }
}

float DiceCom::Play(std::vector<int> faces) {
    // Pause: seconds until the dice hit the ground, and also the seconds that they rest after the clip.
    constexpr float AnimationSpeed = 3, Grows = 0.15f, Pause = 0.5f;
    if (!animation_) return 0;
    if (faces.size() < dice_.size() || dice_.empty() || dice_.size() > 4) {
        Log::Error("DiceCom: got {} faces for {} dice of {}", faces.size(), dice_.size(), Object()->Name());
        return 0;
    }
    const DiceAnimationData& way = dice_.size() > 2 ? AnyOf(Fours) : AnyOf(Pairs);
    if (!animation_->Play(way.Name, AnimationSpeed)) return 0;
    for (size_t i = 0; i < dice_.size(); ++i) dice_[i]->SetTextureOffset({0, way.DiceOffsets[i] - float(faces[i] - 1) / 6});
    Show(true);
    for (const auto& die : dice_) Tweens::Scale(die->Object(), 0, Grows).SetFrom();
    float seconds = animation_->Length(way.Name) / AnimationSpeed + Pause;
    hiding_.Stop();
    hiding_ = HideDice(seconds);
    PlaySound(Pause);
    return seconds;
}

Routine DiceCom::HideDice(float time) {
    constexpr float Shrinks = 0.25f;
    co_await Seconds(time);
    for (const auto& die : dice_)
        if (die) Tweens::Scale(die->Object(), 0, Shrinks).SetEase(Ease::InBack);
    co_await Seconds(Shrinks);
    Show(false);
}

Routine DiceCom::PlaySound(float time) {
    co_await Seconds(time);
    if (auto* audio = Mgr::audioMgr()) audio->PlayDiceDown();
}
