#pragma once
// The water slide: each guest takes a raft down the emptiest lane, splashes into the pool, swims to its end and walks on.
#include "events/park/LegoMachineBaseCom.h"

class LegoRainbowLineCom;

class LegoRainbowMachineCom : public LegoMachineBaseCom {
    LISTED
public:
    void Update() override;

protected:
    void AddVisitorToQueue(VisitorCom& visitor) override;
    void OnAppearanceChanged(int currentAppearanceLevel) override;

private:
    std::vector<Ref<LegoRainbowLineCom>> CurLineComs;  // those of its look
    float Timer = 0;                                   // since somebody set off
};
