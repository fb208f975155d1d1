#pragma once
// Asks whether he really leaves: an event world, or a catch that isn't over. "Yes" stands on the right, and "No", which
// keeps him where he is, is its ConfirmBtn.
#include "ui/pieces/ConfirmPanel.h"

class LeavePanel : public ConfirmPanel {
public:
    static void AddByNetFish();  // the catch waits for his answer
    static void AddToBackFactory();
    static void ShowSample() { AddToBackFactory(); }
    int GetCurrentSortLayer() override { return 9999; }
};
