// A machine of the Christmas village. Its look depends on its step in the line, not on its level.
#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "events/christmas/ChristmasInitCom.h"
#include "models/MachineModel.h"
#include "world/production/ProcessingMachineCom.h"

class ChristmasBaseMachineCom : public ProcessingMachineCom {
    REFLECTED
public:
    void Init(MachineModel* machineModel) override;
    float WaitMachineTime() const override;

protected:
    BeltPlaces PlacesOnBelt() const override;
    GameObject* LookAt(int index) const override;
    float BubbleSize() const override { return 0.8f; }  // larger than in the harbour, because wide windows show the village from farther away
    void OnMachineUnlock(const EventArgs& args) override;

private:
    void RegisterPosition();
};
FIELDS_OF(ChristmasBaseMachineCom, ProcessingMachineCom)

// The bubble waits for OnOpenChristmasMainPanel, because the village is built before its screen opens.
void ChristmasBaseMachineCom::Init(MachineModel* machineModel) {
    ProcessingMachineCom::Init(machineModel);
    RegisterPosition();
    EvtDispatcher::AddListener(Events::OnOpenChristmasMainPanel, {this, &ChristmasBaseMachineCom::InitMachineBubble});
}

// [machine id]
void ChristmasBaseMachineCom::OnMachineUnlock(const EventArgs& args) {
    ProcessingMachineCom::OnMachineUnlock(args);
    RegisterPosition();
}
void ChristmasBaseMachineCom::RegisterPosition() {
    ChristmasInitCom::AddMchineVector(machineModel()->GetMachineId(), Object()->Position() + Vector3(5, 0, 5), IsUnlocked());
}

float ChristmasBaseMachineCom::WaitMachineTime() const { return machineModel()->GetCurrentSpeed() * (GetSeafoodType() == SeafoodType::CodFish ? 0.14f : 0.13f); }

ProcessingMachineCom::BeltPlaces ChristmasBaseMachineCom::PlacesOnBelt() const {
    float place = 6.4f * float(machineModel()->GetPosId());
    return {17.8f + place, 15.8f + place};
}
GameObject* ChristmasBaseMachineCom::LookAt(int index) const { return Need<GameObject>(Object(), fmt::format("Looks/Step{}", index / 2 + 1)); }
