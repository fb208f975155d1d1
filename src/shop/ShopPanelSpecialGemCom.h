#pragma once
// The strip above the gems: four videos a day, each paying more gems than the one before.
#include "engine/time/Routine.h"
#include "framework/ui/PanelView.h"

class ShopPanelSpecialGemCom : public PanelView {
    REFLECTED
public:
    void RefreshData();
    void OnEnable() override;

private:
    void ShowSteps();
    void ShowButton();
    Routine Count();
    Routine counting_;
};
