#pragma once
// The root of the theme park: rides, guests and the board.
#include "world/WorldRoot.h"

class LegoLandInitCom : public WorldRoot {
    LISTED
protected:
    void Build() override;
    std::string Music() const override { return "BGMLegoLand1"; }
    float MusicVolume() const override { return 0.6f; }
    bool HearsSea() const override { return true; }
};
