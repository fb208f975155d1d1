#pragma once
// Two gifts for who tries out machines: twice the coins, and stars. Every tenth tap on a machine panel's hidden button opens it.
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
