#include "events/aquarium/AquariumManager.h"

#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/scene/Scene.h"
#include "events/aquarium/AquariumBuildingCom.h"
#include "events/aquarium/AquariumBuildingModel.h"
#include "events/aquarium/AquariumModel.h"
#include "events/shared/VisitorCom.h"
#include "events/shared/VisitorManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

FIELDS_OF(AquariumManager, Component, aquariumBuildingMeshRoot, aquariumBuildingRoot, visitPositionRoot, enterPos, exitPos, visitor)

AquariumManager* AquariumManager::Inst() { return Scenes::FindFirst<AquariumManager>(); }

void AquariumManager::Initial(AquariumModel& model) {
    model_ = &model;
    groups_ = Scenes::FindFirst<VisitorManager>();
    places_.Add(*visitPositionRoot, *this, {this, [this] {
                                                PlayerModel& player = *DataStatic::player();
                                                player.SetAquariumMoney(player.GetAquariumMoney() + model_->AverageIncome(), false);
                                            }});
    for (const auto& building : model.GetAllAquariumBuildingModel()) {
        const std::string& name = building->BuildingName();
        Need<AquariumBuildingCom>(aquariumBuildingRoot.Get(), name)->Initial(model, *building, *Need<GameObject>(aquariumBuildingMeshRoot.Get(), name), *this);
    }
}

AquariumBuildingCom* AquariumManager::GetBuilding(int id) const {
    for (GameObject* hall : aquariumBuildingRoot->Children())
        if (auto* building = hall->Get<AquariumBuildingCom>(); building && building->GetData() && building->GetData()->Id() == id) return building;
    return nullptr;
}

// Guests are made switched off, and wake with their first round.
void AquariumManager::Invite(IVisitorDataProvider& building, int turn) {
    auto* guest = Need<VisitorCom>(visitor->Clone(visitor->Parent()));
    guest->SetVisitorDataProvider(building);
    if (groups_) groups_->Register(*guest, turn);
}

BigInteger AquariumManager::VisitWorth() { return model_->AverageIncome(); }
