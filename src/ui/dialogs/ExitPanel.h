#pragma once
// Asks whether to quit, and shows how much the harbour can earn while the player is away.
#include "framework/ui/UIObject.h"

class ExitPanelCom;

class ExitPanel : public CFramework::UIObject {
public:
    void Init() override;

private:
    void ShowEstimate();
    Ref<ExitPanelCom> m_panel;
};
