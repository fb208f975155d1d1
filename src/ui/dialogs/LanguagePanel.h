#pragma once
// All languages of the game, each named in its own language. A tap on one changes the game's language immediately.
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
