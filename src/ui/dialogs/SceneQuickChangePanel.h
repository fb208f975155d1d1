#pragma once
// Covers the change between two worlds with a postcard of the next one. It fades out when the new world plays its music or is set up, even
// if parts of that have failed.
#include "framework/ui/UIObject.h"

class SceneQuickChangePanelCom;

class SceneQuickChangePanel : public CFramework::UIObject {
public:
    struct SceneQuickChangePanelData {
        std::string TittleSprite, SceneSprite, Name;
        std::string RibbonSprite;  // ribbon in the next world's colour
        std::string BgLoopSprite;  // the pattern in the background, empty for the usual one
    };
    static void OpenPanel(const SceneQuickChangePanelData& data);
    static void ShowSample();  // shows the panel without changing the world
    int GetCurrentSortLayer() override;
    void Init() override;
    void Close() override;

private:
    void Show(const SceneQuickChangePanelData& data);
    void Open();
    Ref<SceneQuickChangePanelCom> m_panel;
    bool isOpening_ = false;
};
