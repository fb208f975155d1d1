#pragma once
// The languages that the game speaks, each by its own name. A tap changes all texts at once.
#include "framework/ui/UIObject.h"

class LanguagePanelCom;

class LanguagePanel : public CFramework::UIObject {
public:
    int GetCurrentSortLayer() override;
    void Init() override;

private:
    void UpdateView();
    Ref<LanguagePanelCom> m_panel;
};
