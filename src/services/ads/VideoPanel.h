#pragma once
// The panel that is shown instead of a real ad. It counts down in real time, because the game is paused, and closes automatically shortly
// after the end. Players who close a rewarded video before the end get no reward.
#include "engine/time/Routine.h"
#include "framework/ui/UIObject.h"

class VideoPanelCom;

class VideoPanel : public CFramework::UIObject {
public:
    static VideoPanel* Open(bool isForReward, int seconds);  // null if it can't be shown
    static void ShowSample() { Open(true, 8); }
    void Init() override;
    void Close() override;
    int GetCurrentSortLayer() override { return int(CFramework::eUILayer::VideoPanel); }  // above all other panels

    Callback<void()> onWatched, onClosed;  // onWatched: watched to the end. onClosed: closed, for whatever reason
    Callback<void()> onTapped;

private:
    static constexpr float ThanksSeconds = 1.2f;
    Routine Play(int seconds);
    Ref<VideoPanelCom> m_panel;
    bool isForReward_ = false;
};
