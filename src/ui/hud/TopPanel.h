#pragma once
// The bar at the top: the player's coins with what comes in, his gems and stars.
#include "framework/ui/UIObject.h"

class TopPanelCom;

class TopPanel : public CFramework::UIObject {
public:
    int GetCurrentSortLayer() override { return 9600; }
    void Init() override;

private:
    void UpdateMoney();
    void UpdateCurrency(const EventArgs& args);
    void Landed();
    Ref<TopPanelCom> m_panel;
};
