#pragma once
// The water slide: each guest takes a ring down the emptiest lane, splashes into the pool, swims to its end and walks on.
#include "events/park/LegoMachineBaseCom.h"

class Follower;
class Spline;

class LegoRainbowMachineCom : public LegoMachineBaseCom {
    LISTED
public:
    void Update() override;

protected:
    void AddVisitorToQueue(VisitorCom& visitor) override;
    void OnAppearanceChanged(int level) override;

private:
    struct Lane {
        Ref<GameObject> line;
        int riders = 0;
    };
    Routine Slide(Ref<VisitorCom> rider, size_t lane);
    GameObject* Ring(GameObject& line);  // a free one, or another
    std::vector<Lane> lanes_;
    float fall_ = 0, sent_ = 0;
    int look_ = 0;  // counts its changes: who slid on the one before is off
};
