#pragma once
// The managers of the current world, by rarity. In the harbour, managers are missing until their workplace exists or the player has cards
// of them. A switch hides those that the player neither has nor can hire now. A button leads to the chest with more cards.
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
