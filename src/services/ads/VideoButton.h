#pragma once
// A button for a video. It shows its child "Ready" while a video is ready, or if the player needs none. Otherwise it shows "NotReady" and
// is disabled. Its owner must handle the taps. The template VideoButton is a different one, with an ADBtnCom; to use this class, write
// <component is="CFramework::VideoButton"/>.
#include "engine/ui/Widget.h"

class EventArgs;

namespace CFramework {

class VideoButton : public Button {
    REFLECTED
public:
    void Start() override;
    void SetBtnIsReady(bool isReady);
    void SetTxt(const std::string& txt);
    void ShowNoAd();  // shows the button as ready, without the video icon

private:
    void OnReady(const EventArgs& args);
    void Show(const char* part, bool isShown);
};

}  // namespace CFramework
