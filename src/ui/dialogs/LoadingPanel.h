#pragma once
// Covers the first load. Its bar follows the reported progress, and the dots after its text move. It also covers the first frame of the new
// scene, in which not everything is in its place yet, and then fades out.
#include "framework/scenes/GameSceneManager.h"
#include "framework/ui/UIObject.h"

class LoadingPanelCom;

class LoadingPanel : public CFramework::UIObject, public CFramework::ILoadingProgress {
public:
    int GetCurrentSortLayer() override { return int(CFramework::eUILayer::LoadingPanel); }
    void Init() override;
    void Close() override;
    void SetLoadingProgress(float v) override;
    void Finish() override;
    float GetProgress() const { return currentProgress; }

private:
    static constexpr float oneStepCheckGap = 0.5f;
    void Step();
    Ref<LoadingPanelCom> m_panel;
    float currentProgress = 0, changeProgressSpeed = 0, lastStepSecCheckTime = 0;
    int loadIndex = 0;
    bool isFinish = false;
};
