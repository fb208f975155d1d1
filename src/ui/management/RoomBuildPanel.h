#pragma once
// Opens another hall of the factory for coins and stars.
#include "framework/ui/UIObject.h"
#include "models/RoomModel.h"

class RoomBuildPanelCom;

class RoomBuildPanel : public CFramework::UIObject {
public:
    static void OpenRoomBuildPanel(RoomModel& model);
    static void ShowSample();
    void Init() override;

private:
    void UpdateUI(RoomModel& model);
    void OnUpdateUI();
    void OnClickBuildBtn();
    void OnClickOpenShopBtn();
    Ref<RoomBuildPanelCom> m_panel;
    Ref<RoomModel> _model;
    RoomUnlcokCost cost;
};
