#pragma once
// A main belt of the Christmas village. It runs by itself; a tap hurries it for a second.
#include "world/production/MainConveyorBeltCom.h"

class ChristmasBeltCom : public MainConveyorBeltCom {
    LISTED
public:
    void OnClick() override;
    void UpdateBeltBuff() override;

protected:
    WharfModel* Model() const override;
    bool Moves() override { return true; }

private:
    double rushEnds_ = 0;
};
