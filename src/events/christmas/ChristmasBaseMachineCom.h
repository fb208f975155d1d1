#pragma once
// A machine of the Christmas village. Its look is that of its step, whatever its level.
#include "world/production/ProcessingMachineCom.h"

class ChristmasBaseMachineCom : public ProcessingMachineCom {
    LISTED
public:
    void Init(MachineModel* machineModel) override;
    float WaitMachineTime() const override;

protected:
    BeltPlaces PlacesOnBelt() const override;
    GameObject* LookAt(int index) const override;
    void OnMachineUnlock(const EventArgs& args) override;

private:
    void TellPlace();
};
