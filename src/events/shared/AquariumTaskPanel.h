#pragma once
// Shows one mission of an event world: goal, progress, and the reward, which is claimed here.
#include "framework/ui/UIObject.h"

class AquariumTaskPanelCom;
class EventMission;

class AquariumTaskPanel : public CFramework::UIObject {
public:
    static void OpenUI(EventMission& mission);
    int GetCurrentSortLayer() override { return int(CFramework::eUILayer::AquariumTaskPanel); }
    void Init() override;
    void Close() override;

private:
    void InitData(EventMission& mission);
    void ClaimBtnCb();
    void ClaimBtnDisCb();  // closes the panel and leads to where the mission can be done
    void CloseBtnCb();
    Ref<AquariumTaskPanelCom> m_panel;
    Ref<EventMission> mission_;
};
