#pragma once
// Shows over somebody's head how he feels. By himself he does it now and then, and never twice within three seconds.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class EmojiCom : public Component {
    LISTED
public:
    enum Mood { Count = 9, Glad = 5, Sorry = 6, Cross = 8 };
    static void Show(GameObject& somebody, int mood);  // at once

    void PlayEmoji(int index) { Show(*Object(), index); }
    void PlayRandomEmoji();
    void PlayLoopRandomEmoji();  // and again every 10 to 15 seconds
    void StopLoopRandomEmoji() { loop_.Stop(); }
    void OnEnable() override;
    void OnDisable() override { isPlaying_ = false; }

private:
    Routine Pause();
    Routine Loop();
    bool auto_ = false;
    float gap_ = 3;
    bool isPlaying_ = false;
    Routine loop_;
};
