#pragma once
// The managers of the current world, by rarity. In the harbour, some appear only later in the game. A switch hides those who aren't hired
// and for whom the player has too few cards. A button opens the shop at the chest with more cards.
#include "framework/ui/UIObject.h"

class ManagerPanelCom;

class ManagerPanel : public CFramework::UIObject {
public:
    void Init() override;
    void Close() override;

private:
    void RefreshView();
    void Hire();
    Ref<ManagerPanelCom> m_panel;
};
