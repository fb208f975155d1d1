#pragma once
// A wharf of the Christmas village. Nobody buys it: it opens with its machine, and with it the people and things around its belt
// appear.
#include "world/production/WharfCom.h"

class ChristmasWharfCom : public WharfCom {
    LISTED
public:
    void Init(WharfModel* model) override;
    bool CanUnlock() override { return false; }
    void OnClickUnlockSign() override;

protected:
    void ShowWharf() override;
    int ShipLook() const override { return 1; }  // always

private:
    void OnMachineUnlock(const EventArgs& args);
    void Report() const;
    Ref<GameObject> BeltWorker_, resycleHoleTrans_;
};
