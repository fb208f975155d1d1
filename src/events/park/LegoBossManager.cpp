#include "events/park/LegoBossManager.h"

#include "core/EvtDispatcher.h"
#include "core/RandomUtils.h"
#include "engine/anim/Animator.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "events/park/LegoLandModel.h"
#include "models/Sounds.h"
#include "framework/Mgr.h"
#include "world/presentation/ClickObjCom.h"

FIELDS_OF(LegoBossManager, Component)

void LegoBossManager::Initialize() {
    Need<ClickObjCom>(Object(), "Chest")->SetAction({this, &LegoBossManager::OnClickChest});
    MakeBoss();
    Born();
    ShowHealthSoon();
}

Routine LegoBossManager::ShowHealthSoon() {
    co_await Seconds(3);
    UpdateCurrentBossInfo();
}

void LegoBossManager::MakeBoss() {
    if (boss_) boss_->Destroy();
    const LegoMonsterData& data = LegoLandModel::Inst().CurrentBoss();
    kind_ = data.MonsterId;
    boss_ = Templates::Build(fmt::format("LegoLand/{}", data.name), Object());
    boss_->GetOrAdd<ClickObjCom>()->SetAction({this, &LegoBossManager::OnClickChest});
    for (int i = 0; GameObject* chest = Need<GameObject>(Object(), "Chest")->Child(i); ++i) chest->SetActive(i == kind_);
}

GameObject* LegoBossManager::Chest() const { return Need<GameObject>(Object(), "Chest")->Child(kind_); }

// ---------------------------------------------------------------- what it does
std::string LegoBossManager::Clip(const char* what) const {
    constexpr const char* Names[] = {"Crab", "Puffer", "Octopus"};
    return fmt::format("Boss_{}_{}_Animation", Names[kind_], what);
}

float LegoBossManager::Play(const char* what) {
    auto* clips = Need<ClipPlayer>(boss_.Get(), "Look");
    clips->Play(Clip(what));
    clips->Queue(Clip("Idle_1"));
    idle_.Reset();
    return clips->Length(Clip(what));
}

float LegoBossManager::Born() {
    PlaySound("Events/LegoLand/BossBorn");
    isAlive_ = true;
    return Play("Born");
}

float LegoBossManager::Hit() {
    PlaySound("Events/LegoLand/BossHit");
    UpdateCurrentBossInfo();
    return Play("Hit");
}

float LegoBossManager::Death() {
    isAlive_ = false;
    health_.CurrentHealth = 0;
    EvtDispatcher::Trigger(Events::OnAddLegoBossBubble, {&health_});
    auto* clips = Need<ClipPlayer>(boss_.Get(), "Look");
    clips->Play(Clip("Death"));
    return clips->Length(Clip("Death"));
}

void LegoBossManager::PlayChestOpenAnimation(bool isOpen) {
    Need<Animator>(Chest())->SetTrigger(isOpen ? "Open" : "Reset");
    if (isOpen) return;
    MakeBoss();
    boss_->SetActive(true);
}

void LegoBossManager::Update() {
    static const std::vector<const char*> moods{"Idle_2", "Idle_3", "Idle_3", "Rotate"}, others{"Idle_2", "Idle_3", "Rotate"};
    if (!isAlive_) return;
    idle_.Step(Clock::Delta());
    if (idle_.IsFinish()) Play(RandomUtils::GetRand(kind_ == 1 ? moods : others));
}

// ---------------------------------------------------------------- what is shown of it
void LegoBossManager::UpdateCurrentBossInfo() {
    if (!boss_) return;
    LegoLandModel& park = LegoLandModel::Inst();
    health_.target = Need<GameObject>(boss_.Get(), "Body");
    health_.offset = {0, 7.35f, 0};
    health_.Scale = 1.8f;
    health_.MaxHealth = park.CurrentBoss().Health;
    health_.CurrentHealth = park.CurrentBossHealth();
    EvtDispatcher::Trigger(Events::OnAddLegoBossBubble, {&health_});
}

void LegoBossManager::HideHealth() {
    health_.MaxHealth = 0;
    EvtDispatcher::Trigger(Events::OnAddLegoBossBubble, {&health_});
}

void LegoBossManager::OnClickChest() {
    reward_.target = Object();
    reward_.Id = Object()->InstanceId();
    reward_.SId = -LegoLandModel::Inst().CurrentBoss().MonsterRewardDiamonds;  // ten would be a kind of field
    EvtDispatcher::Trigger(Events::OnLegoLandShowPartBubble, {&reward_});
}
