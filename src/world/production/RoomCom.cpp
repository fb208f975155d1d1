#include "world/production/RoomCom.h"

#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "models/RoomModel.h"
#include "world/production/WharfCom.h"
#include "world/production/EndConveyorBelt.h"
#include "world/production/MainConveyorBeltCom.h"
#include "world/production/ProcessingMachineCom.h"

FIELDS_OF(RoomCom, Component, processingMachineComsAddedItem_, unlockedModel_, offDoors_)

void RoomCom::Init(RoomModel* model) {
    roomModel_ = model;
    InitMachines();
    InitEndBelts();
    InitWharfs();
}

void RoomCom::InitMachines() {
    processingMachineComs_.clear();
    const auto& models = roomModel_->GetAllMachines();
    for (GameObject* child : Need<GameObject>(Object(), "Machines")->Children()) {
        size_t i = processingMachineComs_.size();
        if (i >= models.size()) break;
        auto* machine = Need<ProcessingMachineCom>(child);
        machine->Init(models[i].get());
        if (i < processingMachineComsAddedItem_.size()) machine->AddedItem(processingMachineComsAddedItem_[i].Get());
        processingMachineComs_.push_back(machine);
    }
}

void RoomCom::InitEndBelts() {
    endConveyorBelt_ = Object()->GetAllInChildren<EndConveyorBelt>();
    int id = 0;
    size_t slots = 0;
    for (EndConveyorBelt* belt : endConveyorBelt_) {
        belt->Init(roomModel_.Get(), id++, slots);
        slots += belt->Slots().size();
    }
}

// The belt of a wharf serves all machines of its seafood.
void RoomCom::InitWharfs() {
    wharf_ = Object()->GetAllInChildren<WharfCom>();
    const auto& models = roomModel_->GetAllWharfModel();
    wharf_.resize(std::min(wharf_.size(), models.size()));
    for (size_t i = 0; i < wharf_.size(); ++i) {
        wharf_[i]->Init(models[i].get());
        if (offDoors_ && int(i) < offDoors_->ChildCount()) wharf_[i]->SetDoor(offDoors_->Child(int(i)));
        if (GameObject* cover = unlockedModel_->Find(fmt::format("UnlockedScene_R{}_{}", roomModel_->GetRoomId(), i + 1))) wharf_[i]->SetUnlockModel(cover);
    }
    for (WharfCom* wharf : wharf_)
        for (ProcessingMachineCom* machine : processingMachineComs_) {
            if (machine->GetSeafoodType() != wharf->wharfModel()->GetGenerateSeafoodType()) continue;
            machine->_mainConveyorBeltCom = wharf->mainBelt();
            machine->WorkerToWork();
        }
}
