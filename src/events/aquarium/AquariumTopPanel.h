#pragma once
// The aquarium's top bar: coins, gems, crystals and dice, and below them the strip of its pass and tasks. The strip stays on the dice board, too.
#include "ui/hud/WorldTopBar.h"

class AquariumTopPanel : public WorldTopBar {
public:
    void Init() override;

protected:
    void OnCover(bool isCovered) override;

private:
    void OnPanelMoves(const EventArgs& args);
};
