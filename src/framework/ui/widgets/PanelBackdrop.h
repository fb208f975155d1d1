#pragma once
// For a button behind a panel that closes it. The button covers the whole window. For a moment after opening, it ignores taps, because a
// tap that was meant for something else would close the panel immediately.
#include "framework/ui/SafeArea.h"

class PanelBackdrop : public CFramework::SafeAreaBackGroundFitCom {
    REFLECTED
public:
    void Start() override;

private:
    float seconds_ = 0.4f;
};
