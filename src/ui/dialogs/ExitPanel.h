#pragma once
// Asks whether to quit, and shows what the harbour will earn until the player returns.
#include "framework/ui/UIObject.h"

class ExitPanelCom;

class ExitPanel : public CFramework::UIObject {
public:
    void Init() override;

private:
    void ShowEstimate();
    Ref<ExitPanelCom> m_panel;
};
