#pragma once
// The list of the chapter's open missions, those with the most progress first.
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
