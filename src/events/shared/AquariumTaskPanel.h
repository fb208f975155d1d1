#pragma once
// One mission of an event world: what is asked for, how far it is, and its reward, which is claimed here.
#include "framework/ui/UIObject.h"

class AquariumTaskPanelCom;
class EventMission;

class AquariumTaskPanel : public CFramework::UIObject {
public:
    static void OpenUI(EventMission& mission);
    int GetCurrentSortLayer() override { return 9704; }
    void Init() override;
    void Close() override;

private:
    void InitData(EventMission& mission);
    void ClaimBtnCb();
    void ClaimBtnDisCb();  // not ready yet: where it is done
    void CloseBtnCb();
    Ref<AquariumTaskPanelCom> m_panel;
    Ref<EventMission> mission_;
};
