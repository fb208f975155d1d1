#include "events/park/LegoBossManager.h"

#include "core/EvtDispatcher.h"
#include "engine/anim/Animator.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "events/park/LegoLandModel.h"
#include "events/park/LegoMonopolyBossCom.h"
#include "framework/AppStatic.h"
#include "models/Sounds.h"
#include "world/presentation/ClickObjCom.h"

FIELDS_OF(LegoBossManager, Component)

static LegoLandModel& Park() { return LegoLandModel::Inst(); }

void LegoBossManager::Initialize() {
    Need<ClickObjCom>(Object(), "Chest")->SetAction({this, &LegoBossManager::OnClickChest});
    int id = Park().CurrentBoss().MonsterId;
    TakePlace(*MakeBoss(id), id);
    _currentBoss->Born();
    ShowHealthSoon();
}
Routine LegoBossManager::ShowHealthSoon() {
    co_await Seconds(3);
    UpdateCurrentBossInfo();
}

LegoMonopolyBossCom* LegoBossManager::MakeBoss(int id) {
    constexpr const char* BossNames[] = {"Carb", "Puffer", "Octopus"};
    return Need<LegoMonopolyBossCom>(Templates::Build(fmt::format("LegoLand/{}", BossNames[id]), Object()));
}

void LegoBossManager::TakePlace(LegoMonopolyBossCom& boss, int id) {
    if (_currentBoss) _currentBoss->Object()->Destroy();
    _currentBoss = &boss;
    kind_ = id;
    boss.onClickBoss.Add({this, &LegoBossManager::OnClickChest});
    for (int i = 0; GameObject* chest = Chest(i); ++i) chest->SetActive(i == id);
}
GameObject* LegoBossManager::Chest(int id) const { return Need<GameObject>(Object(), "Chest")->Child(id); }

// ---------------------------------------------------------------- animations
float LegoBossManager::BossBorn() {
    PlaySound("Events/LegoLand/BossBorn");
    return _currentBoss->Born();
}

float LegoBossManager::Hit() {
    PlaySound("Events/LegoLand/BossHit");
    UpdateCurrentBossInfo();
    return _currentBoss->Hit();
}

float LegoBossManager::Death() {
    constexpr float Pause = 0.2f;
    int next = (kind_ + 1) % int(Park().monsters.size());
    LegoMonopolyBossCom* boss = MakeBoss(next);
    _bossInfo.CurrentHealth = 0;
    EvtDispatcher::Trigger(Events::OnAddLegoBossBubble, {&_bossInfo});
    AppStatic().LegoLandChangeBoss = false;
    float seconds = _currentBoss->Death() + Pause;
    ChangeBoss(seconds, boss, next);
    return seconds + boss->GetBornTime();
}
Routine LegoBossManager::ChangeBoss(float after, Ref<LegoMonopolyBossCom> next, int id) {
    co_await Seconds(after);
    TakePlace(*next, id);
    UpdateCurrentBossInfo();
    AppStatic().LegoLandChangeBoss = true;
}

float LegoBossManager::PlayChestOpenAnimation() {
    constexpr float Opens = 1.1f;
    openChest_ = Need<Animator>(Chest(kind_));
    openChest_->SetTrigger("Open");
    return Opens;
}
void LegoBossManager::StopChestOpenAnimation() {
    if (openChest_) openChest_->SetTrigger("Reset");
}

// ---------------------------------------------------------------- hearts and tips
void LegoBossManager::ShowHealth(bool isShown) {
    if (std::exchange(isHealthShown_, isShown) != isShown) UpdateCurrentBossInfo();
}

// Each update makes the hearts pop up again, so skip updates that change nothing.
void LegoBossManager::UpdateCurrentBossInfo() {
    if (!_currentBoss) return;
    int most = isHealthShown_ ? Park().CurrentBoss().Health : 0, left = Park().CurrentBossHealth();
    if (_bossInfo.target == _currentBoss->Body() && _bossInfo.MaxHealth == most && _bossInfo.CurrentHealth == left) return;
    _bossInfo.target = _currentBoss->Body();
    _bossInfo.offset = {0, 7.35f, 0};
    _bossInfo.Scale = 1.8f;
    _bossInfo.MaxHealth = most;
    _bossInfo.CurrentHealth = left;
    EvtDispatcher::Trigger(Events::OnAddLegoBossBubble, {&_bossInfo});
}

void LegoBossManager::OnClickChest() {
    _partBubbleInfo.target = Object();
    _partBubbleInfo.Id = Object()->InstanceId();
    _partBubbleInfo.SId = -Park().CurrentBoss().MonsterRewardDiamonds;  // negative, because positive numbers are kinds of squares
    EvtDispatcher::Trigger(Events::OnLegoLandShowPartBubble, {&_partBubbleInfo});
}
