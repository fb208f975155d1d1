#pragma once
// The top bar of the town: what the player owns here, and how far its people have climbed the pass.
#include "ui/hud/WorldTopBar.h"

class TownTopPanel : public WorldTopBar {
public:
    void Init() override;

private:
    void CreateListBuildEffect();
};
