#pragma once
// Plays animation clips by name, and passes their events on.
#include "engine/anim/ClipPlayer.h"

namespace VelmGames {
class AnimCom : public Component, public IClipEvents {
    REFLECTED
public:
    Callback<void(const std::string&)> onAnimEvtCb;
    void Play(const std::string& aName, float speed);
    bool IsPlaying(const std::string& aName) const;
    void OnAnimEvt(const std::string& evt) { onAnimEvtCb(evt); }
    void OnClipEvent(const std::string& event) override { OnAnimEvt(event); }
};
}  // namespace VelmGames
