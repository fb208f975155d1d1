#pragma once
// Asks whether to quit, and shows what the harbour will earn meanwhile.
#include "framework/ui/UIObject.h"

class ExitPanelCom;

class ExitPanel : public CFramework::UIObject {
public:
    void Init() override;

private:
    void ShowEstimate();
    Ref<ExitPanelCom> m_panel;
};
