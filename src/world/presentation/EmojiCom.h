#pragma once
// Shows over somebody's head how he feels. By himself he does it now and then, and never twice within three seconds.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class EmojiCom : public Component {
    REFLECTED
public:
    enum Mood { Glad = 5, Sorry = 6, Cross = 8 };
    static void Show(GameObject& somebody, int mood, Vector3 above = {0, 2.5f, 0}, float size = 1);  // at once; as large as he is

    void PlayEmoji(int index);  // at once, too
    void PlayRandomEmoji();
    void PlayLoopRandomEmoji();  // and again every 10 to 15 seconds
    void StopLoopRandomEmoji() { loop_.Stop(); }
    void OnEnable() override;
    void OnDisable() override { isPlayingEmoji = false; }

private:
    Routine Pause();
    Routine Loop();
    std::vector<int> emojis{0, 1, 2, 3, 4, 5, 6, 7, 8};  // moods that he knows
    bool autoPlayLoopEmoji = false;
    float playInteral = 3;
    float height_ = 2.5f;  // of the face over the feet
    bool isPlayingEmoji = false;
    Routine loop_;
};
