#include "events/park/LegoMonopolyBossCom.h"

#include "core/ExpansionMethod.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"

FIELDS_OF(LegoMonopolyBossCom, Component, bossAnimation, bossGameObject, body)
FIELDS_OF(LegoBossCarbCom, LegoMonopolyBossCom)
FIELDS_OF(LegoBossPufferCom, LegoMonopolyBossCom)
FIELDS_OF(LegoBossOctopusCom, LegoMonopolyBossCom)

void LegoMonopolyBossCom::Awake() { bossGameObject->SetActive(false); }

std::string LegoMonopolyBossCom::Clip(const char* name) const { return fmt::format(fmt::runtime(AnimationNamePrefix()), name); }
float LegoMonopolyBossCom::GetBornTime() const { return bossAnimation->Length(Clip(AnimationBorn)); }

static constexpr float BossBlend = 0.2f;  // seconds for the transition to a new clip

float LegoMonopolyBossCom::Play(const char* name) {
    bossAnimation->Play(Clip(name), 1, BossBlend);
    BaseIdle();
    idleTimer.Reset();
    return bossAnimation->Length(Clip(name));
}

float LegoMonopolyBossCom::BaseIdle() {
    bossAnimation->Queue(Clip(AnimationBaseIdle));
    return bossAnimation->Length(Clip(AnimationBaseIdle));
}

float LegoMonopolyBossCom::Born() {
    bossGameObject->SetActive(true);
    ComeToLife(GetBornTime());
    return Play(AnimationBorn);
}
Routine LegoMonopolyBossCom::ComeToLife(float after) {
    co_await Seconds(after);
    Lived = true;
}

float LegoMonopolyBossCom::Hit() { return Play(AnimationHit); }
float LegoMonopolyBossCom::Idle() { return Play(ExpansionMethod::GetRandomElement(AnimationIdle())); }
float LegoMonopolyBossCom::Death() {
    Lived = false;
    bossAnimation->Play(Clip(AnimationDeath), 1, BossBlend);
    return bossAnimation->Length(Clip(AnimationDeath));
}

void LegoMonopolyBossCom::Update() {
    if (!Lived) return;
    idleTimer.Step(Clock::Delta());
    if (idleTimer.IsFinish()) Idle();
}
