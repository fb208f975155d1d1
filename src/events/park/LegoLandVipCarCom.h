#pragma once
// The park's important guest. He waits until a lesson is over, and brings coins or dice.
#include "events/shared/AquariumVipCarCom.h"

class LegoLandVipCarCom : public AquariumVipCarCom {
    LISTED
protected:
    bool CanStepCDTime() const override;
    EVipType GetVipType() const override;
};
