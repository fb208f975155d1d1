#include "events/aquarium/AquariumBuildingCom.h"

#include "core/DebugMode.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "events/aquarium/AquariumBiologicBase.h"
#include "events/aquarium/AquariumBuildingModel.h"
#include "events/aquarium/AquariumBuildingPanel.h"
#include "events/aquarium/AquariumSystem.h"
#include "events/shared/VisitorCom.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "ui/management/MachineBuildPanel.h"
#include "world/logistics/ManagerPeopleCom.h"
#include "world/presentation/UnlockSignCom.h"

FIELDS_OF(AquariumBuildingCom, EventBuildingCom, enterPos, exitPos, visitPosRoot, unlockSignCom, manager)

void AquariumBuildingCom::Initial(AquariumModel& aquarium, AquariumBuildingModel& model, GameObject& looks) {
    model_ = &model;
    Follow(model);
    looks_ = &looks;
    animals_ = Need<GameObject>(Object(), "Animals");
    model.onBuildingUnlocked.Add({this, &AquariumBuildingCom::OnBuildingUnlock});
    aquarium.onBound.Add({this, &AquariumBuildingCom::OnBuildingUnlock});
    aquarium.onGetNewBiologicalAction.Add({this, &AquariumBuildingCom::OnGetNewBiologic});
    aquarium.onMoneyChanged.Add({this, &AquariumBuildingCom::UpdateUnlockSign});
    places_.Add(*visitPosRoot, *this, {this, &AquariumBuildingCom::OnEnterBuilding});
    manager->Init(model.Manager());
    OnBuildingUnlock();
}

// ---------------------------------------------------------------- looks
void AquariumBuildingCom::OnBuildingUnlock() {
    bool isUnlocked = model_->IsUnlock();
    for (int i = 0; GameObject* look = looks_->Child(i); ++i) look->SetActive((i == 1) == isUnlocked);
    unlockSignCom->Object()->SetActive(!isUnlocked);
    OnGetNewBiologic();
    UpdateVisitor();
    if (std::exchange(wasUnlocked_, isUnlocked) == isUnlocked || !isUnlocked) return;
    Mgr::effectMgr()->ShowUnlock(Object()->Position(), 11);
}

void AquariumBuildingCom::OnGetNewBiologic() {
    UpdateUnlockSign();
    UpdateUnlockFish();
}

void AquariumBuildingCom::UpdateUnlockSign() {
    if (!model_->IsUnlock()) unlockSignCom->SetCanUnlock(model_->CanUnlock());
}

void AquariumBuildingCom::UpdateUnlockFish() {
    for (GameObject* animal : animals_->Children()) {
        auto isIt = [animal](const AquariumFishModel& fish) { return fish.IsUnlock && EnumName(fish.FishType) == animal->Name(); };
        bool isFree = model_->IsUnlock() && std::ranges::any_of(model_->GetFishModels(), isIt);
        if (isFree) AquariumBiologicBase::AddBehaviour(*animal);
        animal->SetActive(isFree);
    }
}

// ---------------------------------------------------------------- visitors
void AquariumBuildingCom::UpdateVisitor() {
    constexpr int VisitorTurn = 13, EachTurn = 2;
    if (!model_->IsUnlock() || std::exchange(hasVisitors_, true)) return;
    for (int turn = 0; turn < VisitorTurn; ++turn)
        for (int i = 0; i < EachTurn; ++i) AquariumSystem::Inst().RegisterVisitor(*this, turn);
}

VisitorData* AquariumBuildingCom::GetVisitorData() {
    VisitorData* place = places_.Take();
    return place ? place : mainBuilding_->GetVisitorData();
}
void AquariumBuildingCom::RecycleVisitorData(VisitorData& data) {
    if (!places_.GiveBack(data)) mainBuilding_->RecycleVisitorData(data);
}
void AquariumBuildingCom::OnEnterBuilding() {
    DebugLog("enter building,building id:{}", model_->Id());
    PlayerModel& player = *DataStatic::player();
    player.SetAquariumMoney(player.GetAquariumMoney() + VisitWorth(), false);
}

void AquariumBuildingCom::OnClick() {
    if (model_->IsUnlock()) AquariumBuildingPanel::AddPanel(*this);
    else MachineBuildPanel::AddMachineBuildPanel(*model_);
}
