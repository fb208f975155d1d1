#pragma once
// The panel of a tank. It also shows the tank's animals; while the next level needs an animal that isn't unlocked, the upgrade button opens
// the dice board.
#include "events/shared/EventBuildingSheet.h"

class AquariumBuildingModel;
class AquariumBuildingPanelCom;

class AquariumBuildingPanel : public EventBuildingSheet {
public:
    static void AddPanel(Finder& tank);
    static void ShowSample();
    void Init() override;

protected:
    void UpdateView() override;
    void ClickBuildDis() override;
    float ExtraHeight() const override;

private:
    AquariumBuildingModel& Tank() const;
    Ref<AquariumBuildingPanelCom> m_panel;
};
