#pragma once
// A crate of the Christmas village. All of them cost the same, a share of what the village earns, and whatever is finished goes into
// its warehouse.
#include "world/production/CasesCom.h"

class SpecialCasesCom : public CasesCom {
    LISTED
public:
    BigInteger GetCasePrice() override;

protected:
    void Init() override { UpdateTap(); }
    bool IsStored() const override { return true; }
    bool RideIn(AfterCB after) override;
    void OnStored() override {}
    float BoxHeight(int box) const override { return 0.465f * float(box); }
    void OnMachineSpeedEvol(const EventArgs&) override {}
    void OnOpened() override {}
};
