#pragma once
// The questions that stand above everything else: which saved game counts, whether to end a catch, whether to leave an event world.
#include "ui/pieces/ConfirmPanel.h"

class CloudDataPanel : public ConfirmPanel {
public:
    // true: the cloud's, whose document tells the player what he chooses. `here` says the same of this device's game.
    static void AddCallBack(Callback<void(bool)> callback, const std::string& cloudGame = "", std::string here = Here());
    static std::string Here();  // to be asked before he comes back to it
    static void AddByNetFish();
    static void AddToBackFactory();
    static void ShowSample();
    int GetCurrentSortLayer() override { return 9999; }
};
