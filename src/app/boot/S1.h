#pragma once
// Controls a chapter's scene: brings its services up in their order, opens the HUD, counts the time that was played, lets the
// sea be heard, and answers the Back key.
#include "core/TimeCounter.h"
#include "engine/scene/Object.h"

class EventArgs;

class S1 : public Component {
    LISTED
public:
    static S1* inst();  // of the chapter that was set up last; none before the first
    void InitChapter();
    void Update() override;
    void OnPause(bool paused) override;

private:
    void InitUIs();
    void GMPanelOpen(const EventArgs&);
    void CountPlayTime();
    static void OnBack();
    static float SeawaveGap();

    double begun_ = 0;     // game time at which this chapter began
    int lastGameTime = 0;  // seconds played before
    int64_t minutes_ = 0;
    TimeCounter m_seawave;
    bool isInit = false, m_isPlaying = false;
};
