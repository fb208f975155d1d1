#pragma once
// Shows what is at a place of the route, and the choices that the player has there.
#include "events/sailing/SailingEventModel.h"
#include "framework/ui/UIObject.h"

class SailingAdventureEventsPanelCom;

class SailingAdventureEventsPanel : public CFramework::UIObject {
public:
    static void AddPanel(SailingEventModel& model);
    static void ShowSample();
    void Init() override;
    void Close() override;

private:
    void InitData(SailingEventModel& model);
    void AddEvent();
    void UpdateItem();
    void CloseBtnCb();
    Ref<SailingAdventureEventsPanelCom> m_panel;
    Ref<SailingEventModel> eventModel;
    bool isOnClose = false, showsPrize_ = false;
};
