#pragma once
// The screen of the main game, below all others: its menus, and what is pinned over the world. It fades while a panel needs
// the room.
#include "framework/ui/UIObject.h"

class EventArgs;
class MainPanelCom;

class MainPanel : public CFramework::UIObject {
public:
    void Init() override;
    void Close() override;

private:
    void OnUpdate();
    void OnMoveMainNode(const EventArgs& args);
    void Fade(bool in);
    void CheckNeedStarChangeBtn();  // ways that a player earns
    void UpdateGoal();
    void ShowGoal();
    Ref<MainPanelCom> m_panel;
    float oneSecTimer = 0;
};
