#pragma once
// The root of a town's scene.
#include "world/WorldRoot.h"

class TownInit : public WorldRoot {
    LISTED
private:
    void Build() override;
    std::string Music() const override;
    Ref<GameObject> scene;  // all looks, in Building/TownBuilding
};
