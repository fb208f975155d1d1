#pragma once
// The small pictures in which somebody's mood shows over his head. Two chance ones never come close together.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class EmojiCom : public Component {
    LISTED
public:
    void PlayRandomEmoji();
    void PlayEmoji(int index);  // this one, and at once
    // Shows one now and then, until it is stopped or its object is switched off.
    void PlayLoopRandomEmoji();
    void StopLoopRandomEmoji() { loop_.Stop(); }
    void OnEnable() override;

private:
    Routine Loop();
    std::vector<std::string> emojis_{"emoji/happy", "emoji/proud", "emoji/song", "emoji/love", "emoji/thumb"};  // sprites
    float playInteral_ = 3, height_ = 2.25f;  // seconds between two; metres above his feet
    bool autoPlayLoopEmoji_ = false;
    double next_ = 0;
    Routine loop_;
};
