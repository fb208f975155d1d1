#include "world/production/BeltEnergeSystem.h"

#include "core/EvtDispatcher.h"
#include "core/SupportBehavior.h"
#include "engine/Context.h"
#include "engine/time/Clock.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/ITutorials.h"

BeltEnergeSystem& BeltEnergeSystem::Inst() { return Context::Of<BeltEnergeSystem>(); }

void BeltEnergeSystem::Init() {
    if (std::exchange(isInit_, true)) return;
    PlayerModel& player = *DataStatic::player();
    for (WharfModel* wharf : player.GetAllWharfModel()) {
        WharfIndex key = wharf->GetWharfIndex();
        energy_[key] = TimeCounter(Full, player.GetCurrentNormalChapter()->GetBeltEnerge(key));
        rush_[key] = TimeCounter(ShortRush, 0);
    }
    SupportBehavior::AddUpdateAction({this, &BeltEnergeSystem::Step});
    EvtDispatcher::AddListener(Events::OnSceneChange, {this, &BeltEnergeSystem::OnSceneChange});
}

// Forgets the belts, which belong to the scene that the player leaves.
void BeltEnergeSystem::OnSceneChange() {
    isInit_ = false;
    energy_.clear();
    rush_.clear();
    SupportBehavior::RemoveUpdateAction({this, &BeltEnergeSystem::Step});
    EvtDispatcher::RemoveListener(Events::OnSceneChange, {this, &BeltEnergeSystem::OnSceneChange});
}

TimeCounter* BeltEnergeSystem::GetTimeCounter(WharfIndex wharf) {
    auto found = energy_.find(wharf);
    return found == energy_.end() ? nullptr : &found->second;
}
float BeltEnergeSystem::GetAccTime(WharfIndex wharf) const {
    auto found = rush_.find(wharf);
    return found == rush_.end() ? 0 : found->second.CurrentTime();
}
float BeltEnergeSystem::GetAccMaxTime(WharfIndex wharf) const {
    auto found = rush_.find(wharf);
    return found == rush_.end() ? 0 : found->second.MaxTime();
}

bool BeltEnergeSystem::GetHyperState(WharfIndex wharf) const { return !isInit_ || DataStatic::player()->GetSellConveyorIsAuto(wharf); }

bool BeltEnergeSystem::GetBeltMoveState(WharfIndex wharf) const {
    auto found = energy_.find(wharf);
    return found == energy_.end() || found->second.CurrentTime() > 0 || GetHyperState(wharf);
}

// Also doubles the belt's speed for ShortRush seconds, or for LongRush seconds if the energy is now above 99%.
void BeltEnergeSystem::AddActiveTime(WharfIndex wharf, float time) {
    TimeCounter* energy = GetTimeCounter(wharf);
    if (!energy) return;
    energy->SetCurrentTime(std::min(energy->CurrentTime() + time, Full));
    float rush = energy->CurrentTimePercent() > 0.99f ? LongRush : ShortRush;
    TimeCounter& left = rush_[wharf];
    left.SetMaxTime(rush);
    left.SetCurrentTime(std::min(left.CurrentTime() + rush, rush));
}

void BeltEnergeSystem::Step() {
    if (DataStatic::isSceneChange()) return;
    float time = Clock::Delta();
    bool isPastTutorial = Service<ITutorials>().HasFinishNewerTutorial();
    for (auto& [key, energy] : energy_) {
        WharfModel* wharf = isPastTutorial && energy.CurrentTime() > 0 ? DataStatic::player()->GetWharfById(int(key) + 1) : nullptr;
        if (wharf && wharf->IsUnlock() && !GetHyperState(key)) energy.SetCurrentTime(std::max(0.0f, energy.CurrentTime() - time));
    }
    for (auto& [key, rush] : rush_)
        if (rush.CurrentTime() > 0) rush.SetCurrentTime(std::max(0.0f, rush.CurrentTime() - time));
}
