#pragma once
// Offers another jewel for a video, after a merge has made a jewel one level below the highest reached.
#include "core/Kinds.h"
#include "framework/ui/UIObject.h"

class ExtraGemPanelCom;

class ExtraGemPanel : public CFramework::UIObject {
public:
    static void OpenPanel(GemType type);
    static void ShowSample() { OpenPanel(GemType::Ruby); }
    void Init() override;

private:
    void UpdateUI();
    Ref<ExtraGemPanelCom> m_panel;
    GemType m_gemType = GemType::None;
};
