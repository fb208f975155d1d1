#pragma once
// All managers of the present world, by rarity. It can show only those that the player has or can have now, and leads to the chest that
// brings more.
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
