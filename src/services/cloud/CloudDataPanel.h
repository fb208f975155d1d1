#pragma once
// The questions that stand above everything else: which saved game counts, whether to end a catch, whether to leave an event world.
#include "ui/pieces/ConfirmPanel.h"

class CloudDataPanel : public ConfirmPanel {
public:
    // true: the cloud's, whose document tells the player what he chooses.
    static void AddCallBack(Callback<void(bool)> callback, const std::string& cloudGame = "");
    static void AddByNetFish();
    static void AddToBackFactory();
    static void ShowSample();
    int GetCurrentSortLayer() override { return 9999; }
};
