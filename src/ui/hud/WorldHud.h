#pragma once
// What the main panels of all worlds have in common: they fade out while other panels need the screen, block touches while the world shows
// something, and check once a second whether a tutorial is due.
#include "engine/time/Routine.h"
#include "framework/ui/UIObject.h"

class CanvasGroup;
class EventArgs;

class WorldHud : public CFramework::UIObject {
public:
    // The template needs an Image "Mask" over everything.
    void Init() override;
    void Close() override;
    // isOn: whether this panel and the top bar ignore touches, and pop-ups and interstitials wait.
    virtual void OnChangeMainPanelMask(bool isOn);
    // Whether the panel that is closing is the last one above the main panel. Ignores an open tutorial, and panels such as MoneyPanel that
    // CurPanelCount() doesn't count.
    static bool IsLastPanelClosing();

protected:
    virtual void OnFrame() {}
    virtual void OnSecond() {}
    virtual void OnCovered() {}
    // Called when the main panel is visible again. isForced: other panels may still be open.
    virtual void OnReturn(bool /*isForced*/) {}
    // Whether the world's last day has passed, so that nothing can be played any more.
    virtual bool IsOver() { return false; }

private:
    void OnUpdate();
    void LeaveEndedWorld();
    Routine GoHome();
    void OnMoveMainNode(const EventArgs& args);
    void OnForceMoveMainNode();
    void Fade(bool in);
    Ref<CanvasGroup> group_;
    float second_ = 0;
    Routine goingHome_;
};
