#pragma once
// What the main panels of all worlds have in common: they fade out while other panels need the screen, block touches while the world shows
// something, and check once a second whether a tutorial is due.
#include "engine/time/Routine.h"
#include "framework/ui/UIObject.h"

class CanvasGroup;
class EventArgs;

class WorldHud : public CFramework::UIObject {
public:
    // The template needs <Object name="ReefMainPanel" has="ReefMainPanelCom, CanvasGroup">, with an Image "Mask" over everything.
    void Init() override;
    void Close() override;
    // True: this panel and the top bar ignore touches, and nothing else begins.
    virtual void OnChangeMainPanelMask(bool isOn);
    // Whether the panel that is closing is the last one above the main panel. An open tutorial doesn't count.
    static bool IsComingBack();

protected:
    virtual void OnFrame() {}
    virtual void OnSecond() {}
    virtual void OnCovered() {}
    // The main panel is visible again. isForced: even if other panels are still open.
    virtual void OnReturn(bool /*isForced*/) {}
    // The world's last day has passed, and nothing can be played any more.
    virtual bool IsOver() { return false; }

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
