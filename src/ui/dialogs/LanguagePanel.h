#pragma once
// All languages of the game, each with its own name. A tap changes all texts immediately.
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
