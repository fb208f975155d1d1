#include "events/shared/MonopolyTurntableCom.h"

#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/render/WorldPictures.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"

FIELDS_OF(MonopolyTurntableCom, Component, turntable, lightParticle)

static constexpr float AnimationSpeed = 3, RotateDuration = 3, WaitDuration = 0.5f;
static const std::string Rest = "Monopoly_Turntable_Animation_1", Open = "Monopoly_Turntable_Animation_2", Hover = "Monopoly_Turntable_Animation_3";

void MonopolyTurntableCom::Awake() {
    animation_ = Need<ClipPlayer>(Object());
    Shine(false);
}

float MonopolyTurntableCom::AnimationLength() const { return animation_->Length(Open) / AnimationSpeed; }
float MonopolyTurntableCom::Duration() const { return RotateDuration + AnimationLength() + 0.1f; }

void MonopolyTurntableCom::OnGetTurntableValueIndex(int index) {
    constexpr float Slot = 360.0f / Slots, Beside = 21, Rounds = 10;
    float angle = Random::Shared().Range(-Beside, Beside) + float(index) * Slot + Rounds * 360;
    Tweens::KillAll(turntable.Get());
    Tweens::LocalRotate(turntable.Get(), {0, angle, 0}, RotateDuration, Tweens::Turn::Beyond360).SetEase(Ease::InOutCubic);
    if (auto* audio = Mgr::audioMgr()) audio->PlaySound("Events/LegoLand/Turntable", audio->SoundVolume(), true);
    turning_.Stop();
    turning_ = Turn();
}

void MonopolyTurntableCom::PlayOpenAnimation() {
    animation_->Play(Open, AnimationSpeed, 0.1f);
    animation_->Queue(Hover);
}

Routine MonopolyTurntableCom::Turn() {
    co_await Seconds(RotateDuration + WaitDuration);
    PlayOpenAnimation();
    co_await Seconds(AnimationLength() / 2);
    Shine(true);
}

void MonopolyTurntableCom::PlayStopAnimation() {
    turning_.Stop();
    animation_->Play(Rest, 1, 0.1f);
    Shine(false);
    Tweens::KillAll(turntable.Get());
    turntable->SetLocalAngles({0, 0, 0});
}

void MonopolyTurntableCom::Shine(bool isOn) {
    if (!lightParticle) return;
    lightParticle->Object()->SetActive(isOn);
    if (isOn) lightParticle->Play();
}
