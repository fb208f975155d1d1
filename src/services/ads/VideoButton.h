#pragma once
// A button for a video that looks after itself: "Ready" shows while one is loaded, else "NotReady". It only looks like it; what it does is
// its owner's business. The template of that name is another one, with an ADBtnCom; say <component is="CFramework::VideoButton"/>.
#include "engine/ui/Widget.h"

class EventArgs;

namespace CFramework {

class VideoButton : public Button {
    REFLECTED
public:
    void Start() override;
    void SetBtnIsReady(bool isReady);
    void SetTxt(const std::string& txt);
    void ShowNoAd();  // ready for ever, and without the picture of a video

private:
    void OnReady(const EventArgs& args);
    void Show(const char* part, bool isShown);
};

}  // namespace CFramework
