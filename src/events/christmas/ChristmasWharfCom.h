#pragma once
// A wharf of the Christmas village. Nobody buys it: it opens with its machine, and with it the people and things around its belt
// appear.
#include "world/production/WharfCom.h"

class ChristmasWharfCom : public WharfCom {
    LISTED
public:
    void Init(WharfModel* model) override;
    bool CanUnlock() override { return false; }

private:
    void OnMachineUnlock(const EventArgs& args);
    void Report() const;
    void ShowAround();
    Ref<GameObject> BeltWorker_, resycleHoleTrans_, Door_;  // there while it is open, and the last while it isn't
};
