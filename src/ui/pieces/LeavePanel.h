#pragma once
// Asks whether to return to the harbour, or whether to end a round of net fishing. "Yes" is on the right. "No", which changes nothing, is
// the ConfirmBtn of this panel.
#include "ui/pieces/ConfirmPanel.h"

class LeavePanel : public ConfirmPanel {
public:
    static void AddByNetFish();  // pauses the round until the player has answered
    static void AddToBackFactory();
    static void ShowSample() { AddToBackFactory(); }
    int GetCurrentSortLayer() override { return int(CFramework::eUILayer::LeavePanel); }
};
