#pragma once
// The sheet of an open ride: its stars, what a visitor pays, the next jump of the income, and the next level for coins or blocks.
#include "events/shared/EventBuildingSheet.h"

class LegoLandBuildingPanelCom;
class LegoLandMachineModel;

class LegoLandBuildingPanel : public EventBuildingSheet {
public:
    static void AddPanel(Finder& ride);
    static void ShowSample();
    void Init() override;

protected:
    void UpdateView() override;
    void ClickBuildDis() override;

private:
    void ShowAppearanceStr(const LegoLandMachineModel& ride);
    void ShowStarImage(int starLv, bool isNeedShowTween);
    void ShowStarEffect(int lv);
    Ref<LegoLandBuildingPanelCom> m_panel;
    Ref<EventBuildingModel> shown_;
    int lastStarLv = -1;
};
