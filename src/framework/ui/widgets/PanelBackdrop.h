#pragma once
// On a button behind a panel that closes it: it reaches the window's edges, and sleeps for a moment, or a finger that was on its way
// elsewhere would close unseen what has just opened.
#include "framework/ui/SafeArea.h"

class PanelBackdrop : public CFramework::SafeAreaBackGroundFitCom {
    REFLECTED
public:
    void Start() override;

private:
    float seconds_ = 0.4f;
};
