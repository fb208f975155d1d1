#pragma once
// Shows a title and a few lines with bullets, for example rules:
//     SailingAdventureToastPanel::OpenPanel(Localized("ReefPanel_Title"), {Localized("ReefPanel_Rule1"), Localized("ReefPanel_Rule2")});
#include "framework/ui/UIObject.h"

class SailingAdventureToastPanelCom;

class SailingAdventureToastPanel : public CFramework::UIObject {
public:
    enum class Theme { Normal, Monopoly, Christmas };
    static void OpenPanel(const std::string& tittle, const std::vector<std::string>& data, Theme theme = Theme::Normal);
    static void ShowSample();
    void Init() override;

private:
    void ModifyPanelLayer();
    void SetTheme(Theme theme);
    void UpdateView(const std::string& tittle, const std::vector<std::string>& data);
    void OnClickCloseBtn();
    Ref<SailingAdventureToastPanelCom> m_panel;
    Theme _theme = Theme::Normal;
};
