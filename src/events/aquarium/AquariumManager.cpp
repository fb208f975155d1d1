#include "events/aquarium/AquariumManager.h"

#include "core/DebugMode.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/scene/Scene.h"
#include "events/aquarium/AquariumBuildingCom.h"
#include "events/aquarium/AquariumBuildingModel.h"
#include "events/aquarium/AquariumSystem.h"
#include "events/shared/VisitorCom.h"
#include "events/shared/VisitorManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

FIELDS_OF(AquariumManager, Component, aquariumBuildingMeshRoot, aquariumBuildingRoot, visitPositionRoot, enterPos, exitPos, visitor)

void AquariumManager::Initial(AquariumModel& model) {
    model_ = &model;
    AquariumSystem::Inst().SetAquariumManager(this);
    AquariumSystem::Inst().SetVisitorRegister(Scenes::FindFirst<VisitorManager>());
    places_.Add(*visitPositionRoot, *this, {this, &AquariumManager::OnEnterBuilding});
    for (const auto& building : model.GetAllAquariumBuildingModel()) {
        const std::string& name = building->BuildingName();
        auto* tank = Need<AquariumBuildingCom>(aquariumBuildingRoot.Get(), name);
        tank->SetBaseVisitorDataProvider(*this);
        tank->Initial(model, *building, *Need<GameObject>(aquariumBuildingMeshRoot.Get(), name));
        _buildings.emplace_back(tank);
    }
}

AquariumBuildingCom* AquariumManager::GetBuilding(int id) const {
    auto found = std::ranges::find_if(_buildings, [id](const auto& tank) { return tank && tank->GetData()->Id() == id; });
    return found == _buildings.end() ? nullptr : found->Get();
}

VisitorCom* AquariumManager::GetVisitor() { return Need<VisitorCom>(visitor->Clone(visitor->Parent())); }

void AquariumManager::OnEnterBuilding() {
    DebugLog("enter main building");
    PlayerModel& player = *DataStatic::player();
    player.SetAquariumMoney(player.GetAquariumMoney() + VisitWorth(), false);
}
BigInteger AquariumManager::VisitWorth() { return model_->AverageIncome(); }
