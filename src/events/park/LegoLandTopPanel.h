#pragma once
// The theme park's top bar: coins, gems, batteries and blocks in one row, and below them the pass with the tasks.
#include "ui/hud/WorldTopBar.h"

class LegoLandTopPanel : public WorldTopBar {
public:
    void Init() override;

protected:
    void CreateListManagerEffect() override;

private:
    void OnCantTouchTopPanel(bool isLocked);
};
