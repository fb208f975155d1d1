#include "events/park/LegoManager.h"

#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "events/park/LegoBusCom.h"
#include "events/park/LegoLandInitCom.h"
#include "events/park/LegoLandModel.h"
#include "events/park/LegoMachineBaseCom.h"
#include "events/shared/AquariumVipMan.h"
#include "events/shared/VisitorCom.h"
#include "events/shared/VisitorManager.h"
#include "world/presentation/CameraMovementController.h"

FIELDS_OF(LegoManager, Component, buildingsRoot, originalAdult, originalChild, busDoors, groups, bus)

void LegoManager::Initialize() {
    LegoLandModel& park = LegoLandModel::Inst();
    for (const auto& ride : park.GetAllMachineModels()) Need<LegoMachineBaseCom>(buildingsRoot.Get(), ride->BuildingName())->Initialize(*ride);
    bus->Initialize(GapTimeTwiceTurn, GapTimeTwiceTurn - 1, {this, &LegoManager::OnBusArrive}, 3, 6, 5);
    park.onTokenBuffUpdate.Add({this, &LegoManager::OnTokenBuffUpdate});
    OnTokenBuffUpdate();
}

LegoMachineBaseCom* LegoManager::GetMachineComById(int id) const {
    for (GameObject* object : buildingsRoot->Children())
        if (auto* ride = object->Get<LegoMachineBaseCom>(); ride && ride->GetData() && ride->GetData()->Id() == id) return ride;
    return nullptr;
}

// The new visitors are inactive until their group's first turn.
void LegoManager::BuildingRegister(LegoMachineBaseCom& ride) {
    for (int turn = 0; turn < MaxTurn; ++turn)
        for (int i = 0; i < CountPerTurn; ++i) {
            bool isChild = i > 0 && (turn + ride.GetData()->Id()) % 3 > 0;  // a third of all visitors, mixed evenly
            const GameObject* original = (isChild ? originalChild : originalAdult).Get();
            auto* guest = Need<VisitorCom>(original->Clone(original->Parent()));
            guest->SetVisitorDataProvider(ride);
            groups->Register(*guest, turn);
        }
}

void LegoManager::OnBusArrive() { groups->GenerateAt(AquariumVipMan::PointsOf(*busDoors)); }
void LegoManager::OnTokenBuffUpdate() {
    float speed = 1 + LegoLandModel::Inst().GetBuffValue(LegoLandTokenModel::Ability::CustomerRefresh);
    groups->SetTimeSpeed(speed);
    bus->SetTimeSpeed(speed);
}

void LegoManager::Visit(int id) {
    LegoMachineBaseCom* ride = LegoLandInitCom::GetMachineComById(id);
    if (!ride) return;
    LookAt(id);
    ride->OnClick();
}

// On a high screen, look at a point between the ride and the middle of the park, so that less sea is visible. On a low screen, look at the
// ride itself, or the missions could cover it.
void LegoManager::LookAt(int id) {
    auto* camera = CameraMovementController::inst();
    LegoMachineBaseCom* ride = LegoLandInitCom::GetMachineComById(id);
    if (!camera || !ride) return;
    Vector3 place = ride->Object()->Position();
    CameraMovementController::MoveTo(glm::mix(place, camera->InwardTarget(place), Math::Clamp01((Canvas::ScreenUnits().y - 900) / 700)));
}
