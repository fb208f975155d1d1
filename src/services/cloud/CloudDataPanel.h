#pragma once
// Asks which of two saved games counts, this device's or the cloud's, and shows how far each one is. It stands above everything else.
#include "ui/pieces/ConfirmPanel.h"

class CloudDataPanel : public ConfirmPanel {
public:
    struct Game {
        std::string lastPlayed;
        int chapter = 0, stars = 0;  // its furthest harbour, and what it has of the five
    };
    static Game LocalGame();  // of this device; to be asked before he comes back to it
    // true: the cloud's, which is its whole document.
    static void AddCallBack(Callback<void(bool)> callback, const std::string& cloudGame = "", const Game& here = LocalGame());
    static void ShowSample();
    int GetCurrentSortLayer() override { return 9999; }
};
