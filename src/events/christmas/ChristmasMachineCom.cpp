#include "events/christmas/ChristmasMachineCom.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "models/MachineModel.h"

FIELDS_OF(ChristmasMachineCom, ProcessingMachineCom)

// The village is built before its screen opens.
void ChristmasMachineCom::Init(MachineModel* machineModel) {
    ProcessingMachineCom::Init(machineModel);
    EvtDispatcher::AddListener(Events::OnOpenChristmasMainPanel, {this, &ChristmasMachineCom::InitMachineBubble}, false);
}

ProcessingMachineCom::BeltPlaces ChristmasMachineCom::PlacesOnBelt() const {
    float place = 6.4f * float(machineModel()->GetPosId());
    return {17.8f + place, 15.8f + place};
}
GameObject* ChristmasMachineCom::LookAt(int index) const { return Need<GameObject>(Object(), fmt::format("Looks/Step{}", index / 2 + 1)); }
