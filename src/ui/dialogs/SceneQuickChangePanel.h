#pragma once
// The curtain between two worlds. It closes over the old one and shows a postcard of where the way leads. It opens when the new one
// has begun to play its music or is set up, however much of it failed.
#include "framework/ui/UIObject.h"

class SceneQuickChangePanelCom;

class SceneQuickChangePanel : public CFramework::UIObject {
public:
    struct SceneQuickChangePanelData {
        std::string TittleSprite, SceneSprite, Name;
        std::string RibbonSprite;  // in the world's colour
        std::string BgLoopSprite;  // the pattern behind them, if not the usual one
    };
    static void OpenPanel(const SceneQuickChangePanelData& data);
    static void ShowSample();  // closed, over a world that stays
    int GetCurrentSortLayer() override;
    void Init() override;
    void Close() override;

private:
    void Show(const SceneQuickChangePanelData& data);
    void CalmPattern();
    void Open();
    Ref<SceneQuickChangePanelCom> m_panel;
    bool isOpening_ = false;
};
