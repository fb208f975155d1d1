#pragma once
// A button for a video. It shows its child "Ready" while a video is loaded, otherwise "NotReady". It only changes its look: its owner must handle
// the taps. The template VideoButton is a different one, with an ADBtnCom; to use this class, write <component is="CFramework::VideoButton"/>.
#include "engine/ui/Widget.h"

class EventArgs;

namespace CFramework {

class VideoButton : public Button {
    REFLECTED
public:
    void Start() override;
    void SetBtnIsReady(bool isReady);
    void SetTxt(const std::string& txt);
    void ShowNoAd();  // always ready, and without the video icon

private:
    void OnReady(const EventArgs& args);
    void Show(const char* part, bool isShown);
};

}  // namespace CFramework
