#pragma once
// Stands where an ad would play. It counts down on real time, since the game stands still meanwhile, and closes by
// itself a moment after its end. Whoever closes it earlier hasn't seen it.
#include "engine/time/Routine.h"
#include "framework/ui/UIObject.h"

class VideoPanelCom;

class VideoPanel : public CFramework::UIObject {
public:
    static VideoPanel* Open(bool isForReward, int seconds);  // none when it can't be shown
    static void ShowSample() { Open(true, 8); }
    void Init() override;
    void Close() override;
    int GetCurrentSortLayer() override { return 10010; }  // above everything

    Callback<void()> Seen, Gone;  // to the end; off the screen, however that came
    Callback<void()> Tapped;      // a phone would show what the film is about

private:
    static constexpr float ThanksSeconds = 1.2f;
    Routine Play(int seconds);
    Ref<VideoPanelCom> m_panel;
    bool isForReward_ = false;
};
