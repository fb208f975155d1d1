#pragma once
// The root of the net fishing world. Who wants to leave during a round is asked first.
#include "world/WorldRoot.h"
#include "world/logistics/ManagersCtrlCom.h"

class NetFishManagerCom;

class NetFishInitCom : public WorldRoot {
    LISTED
private:
    void Build() override;
    std::string Music() const override { return "BGMNetFish"; }
    void Leave() override;
    Ref<NetFishManagerCom> netFishManager;
};

// The managers of this world, who stroll about on the beach.
class NetFishManagersCtrlCom : public ManagersCtrlCom {
    LISTED
protected:
    std::vector<Group> Groups() const override;
};
