#pragma once
// The root of the theme park: rides, visitors and the board.
#include "world/WorldRoot.h"

class LegoMachineBaseCom;
class LegoManager;

class LegoLandInitCom : public WorldRoot {
    REFLECTED
public:
    static LegoLandInitCom* inst();                        // null unless the park is loaded
    static LegoMachineBaseCom* GetMachineComById(int id);  // null outside the park, and for an unknown id
    LegoManager& legoManager() const;

protected:
    void Build() override;
    std::string Music() const override { return "BGMLegoLand1"; }
    float MusicVolume() const override { return 0.6f; }
    bool HasSeaSound() const override { return true; }

private:
    void StepBack();
};
