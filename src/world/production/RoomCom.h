#pragma once
// A room of a factory: its machines, its wharves, and the end belts that carry finished crates away.
#include "engine/scene/Object.h"

class EndConveyorBelt;
class ProcessingMachineCom;
class RoomModel;
class WharfCom;

class RoomCom : public Component {
    REFLECTED
public:
    void Init(RoomModel* model);
    RoomModel* roomModel() const { return roomModel_.Get(); }
    // In the order of the scene; empty until Init().
    const std::vector<WharfCom*>& wharf() const { return wharf_; }
    const std::vector<ProcessingMachineCom*>& processingMachineComs() const { return processingMachineComs_; }
    const std::vector<EndConveyorBelt*>& endConveyorBelt() const { return endConveyorBelt_; }

private:
    void InitMachines();
    void InitEndBelts();
    void InitWharfs();
    Ref<RoomModel> roomModel_;
    std::vector<WharfCom*> wharf_;
    std::vector<ProcessingMachineCom*> processingMachineComs_;
    std::vector<EndConveyorBelt*> endConveyorBelt_;
    std::vector<Ref<GameObject>> processingMachineComsAddedItem_;  // side belts, one for each machine
    // Parents of the lines' covers and barriers. Those of a line are shown until its wharf is built.
    Ref<GameObject> unlockedModel_, offDoors_;
};
