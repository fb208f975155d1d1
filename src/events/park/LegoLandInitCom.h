#pragma once
// The root of the theme park: rides, guests and the board.
#include "world/WorldRoot.h"

class LegoMachineBaseCom;
class LegoManager;

class LegoLandInitCom : public WorldRoot {
    REFLECTED
public:
    static LegoLandInitCom* inst();                          // of the loaded scene, or none
    static LegoMachineBaseCom* GetMachineComById(int id);    // none outside the park
    LegoManager& legoManager() const;

protected:
    void Build() override;
    std::string Music() const override { return "BGMLegoLand1"; }
    float MusicVolume() const override { return 0.6f; }
    bool HearsSea() const override { return true; }

private:
    void StepBack();
};
