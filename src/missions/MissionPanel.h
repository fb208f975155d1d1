#pragma once
// The chapter's missions at a glance, those closest to their end first.
#include "framework/ui/UIObject.h"

class MissionPanelCom;

class MissionPanel : public CFramework::UIObject {
public:
    void Init() override;
    void Close() override;

private:
    void UpdateMission();
    void JumpToPanel(const EventArgs& args);
    Ref<MissionPanelCom> m_panel;
};
