#pragma once
// The sheet of a hall. Beside its level it shows who lives there; while an animal is missing for the next leap, its button leads to the dice.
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
    bool IsBlocked() const override;
    void ClickBuildDis() override;
    float RoomForMore() const override;

private:
    AquariumBuildingModel& Tank() const;
    Ref<AquariumBuildingPanelCom> m_panel;
};
