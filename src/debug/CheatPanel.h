#pragma once
// Two gifts for trying out machines: twice the coins, and 500 stars. In debug mode, every tenth tap on the hidden button of a machine panel
// opens this panel.
#include "framework/ui/UIObject.h"

class CheatPanelCom;

class CheatPanel : public CFramework::UIObject {
public:
    void Init() override;
    void Close() override;

private:
    void OnClickMoneyBtn();
    void OnClickStarBtn();
    void OnClickClose();
    void RemoveEvents();
    Ref<CheatPanelCom> m_panel;
};
