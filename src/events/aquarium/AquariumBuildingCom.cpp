#include "events/aquarium/AquariumBuildingCom.h"

#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "events/aquarium/AquariumAnimals.h"
#include "events/aquarium/AquariumBuildingModel.h"
#include "events/aquarium/AquariumBuildingPanel.h"
#include "events/aquarium/AquariumManager.h"
#include "events/aquarium/AquariumModel.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "ui/management/MachineBuildPanel.h"
#include "world/logistics/ManagerPeopleCom.h"
#include "world/presentation/UnlockSignCom.h"

FIELDS_OF(AquariumBuildingCom, Component, enterPos, exitPos, visitPosRoot, unlockSignCom, manager)

EventBuildingModel* AquariumBuildingCom::GetData() { return model_.Get(); }

void AquariumBuildingCom::Initial(AquariumModel& aquarium, AquariumBuildingModel& model, GameObject& looks, IVisitorDataProvider& mainBuilding) {
    aquarium_ = &aquarium;
    model_ = &model;
    looks_ = &looks;
    animals_ = Need<GameObject>(Object(), "Animals");
    mainBuilding_ = &mainBuilding;
    JoinRing();
    model.onBuildingLvChanged.Add({this, &AquariumBuildingCom::Show});
    aquarium.onBound.Add({this, &AquariumBuildingCom::Show});
    aquarium.onGetNewBiologicalAction.Add({this, [this] {
                                               UpdateAnimals();
                                               UpdateUnlockSign();
                                           }});
    aquarium.onMoneyChanged.Add({this, &AquariumBuildingCom::UpdateUnlockSign});
    places_.Add(*visitPosRoot, *this, {this, [this] {
                                           PlayerModel& player = *DataStatic::player();
                                           player.SetAquariumMoney(player.GetAquariumMoney() + model_->GetCurrentIncome(), false);
                                       }});
    manager->Init(model.Manager());
    Show();
}

// ---------------------------------------------------------------- looks
void AquariumBuildingCom::Show() {
    bool isUnlocked = model_->IsUnlock();
    for (int i = 0; GameObject* look = looks_->Child(i); ++i) look->SetActive((i == 1) == isUnlocked);
    unlockSignCom->Object()->SetActive(!isUnlocked);
    UpdateUnlockSign();
    UpdateAnimals();
    UpdateVisitor();
    if (std::exchange(wasUnlocked_, isUnlocked) == isUnlocked || !isUnlocked) return;
    Mgr::effectMgr()->ShowUnlock(Object()->Position(), 11);
}

void AquariumBuildingCom::UpdateUnlockSign() {
    if (!model_->IsUnlock()) unlockSignCom->SetCanUnlock(model_->CanUnlock());
}

void AquariumBuildingCom::UpdateAnimals() {
    for (GameObject* animal : animals_->Children()) {
        bool isFree = model_->IsUnlock() && std::ranges::any_of(model_->Animals(), [&](auto type) { return EnumName(type) == animal->Name() && aquarium_->IsBiologicalTypeUnlocked(type); });
        if (isFree) AquariumBiologicBase::Settle(*animal);
        animal->SetActive(isFree);
    }
}

// ---------------------------------------------------------------- guests
void AquariumBuildingCom::UpdateVisitor() {
    constexpr int VisitorTurn = 13, EachTurn = 2;
    if (!model_->IsUnlock() || std::exchange(hasGuests_, true)) return;
    for (int turn = 0; turn < VisitorTurn; ++turn)
        for (int i = 0; i < EachTurn; ++i) AquariumManager::Inst()->Invite(*this, turn);
}

VisitorData* AquariumBuildingCom::GetVisitorData() {
    VisitorData* place = places_.Take();
    return place ? place : mainBuilding_->GetVisitorData();
}
void AquariumBuildingCom::RecycleVisitorData(VisitorData& data) {
    if (!places_.GiveBack(data)) mainBuilding_->RecycleVisitorData(data);
}
BigInteger AquariumBuildingCom::VisitWorth() { return model_->GetCurrentIncome(); }

void AquariumBuildingCom::OnClick() {
    if (model_->IsUnlock()) AquariumBuildingPanel::AddPanel(*this);
    else MachineBuildPanel::AddMachineBuildPanel(*model_);
}
