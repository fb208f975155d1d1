#pragma once
// What the main panels of all worlds share: they fade while another panel needs the room, keep fingers away while the world shows
// something, and look once a second whether a tutorial is due.
#include "engine/time/Routine.h"
#include "framework/ui/UIObject.h"

class CanvasGroup;
class EventArgs;

class WorldHud : public CFramework::UIObject {
public:
    void Init() override;   // <Object name="ReefMainPanel" has="ReefMainPanelCom, CanvasGroup">, with an Image "Mask" over everything
    void Close() override;
    virtual void OnChangeMainPanelMask(bool isOn);  // no finger reaches this screen, nor the top bar, and nothing else begins
    static bool IsComingBack();             // the panel that closes was the last; a tutorial may go on

protected:
    virtual void OnFrame() {}
    virtual void OnSecond() {}
    virtual void OnCovered() {}
    virtual void OnReturn(bool /*isForced*/) {}  // it is seen again; forced: whatever is still open
    virtual bool IsOver() { return false; }      // its last day has passed, and nothing plays any more

private:
    void OnUpdate();
    void SeeOff();
    Routine GoHome();
    void OnMoveMainNode(const EventArgs& args);
    void OnForceMoveMainNode();
    void Fade(bool in);
    Ref<CanvasGroup> group_;
    float second_ = 0;
    Routine goingHome_;
};
