#pragma once
// For a panel's background button, which covers the whole window and usually closes the panel. It ignores taps for seconds_ after opening,
// because a tap that was meant for something else could close the panel immediately.
#include "framework/ui/SafeArea.h"

class PanelBackdrop : public CFramework::SafeAreaBackGroundFitCom {
    REFLECTED
public:
    void Start() override;

private:
    float seconds_ = 0.4f;
};
