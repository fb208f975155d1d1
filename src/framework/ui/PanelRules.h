#pragma once
// What panels need to know about the rest of the game. Set by app/; a null function is skipped.
#include <string_view>
#include <vector>

#include "engine/Context.h"

namespace CFramework {

struct PanelRules {
    std::vector<std::string_view> mainPanels, topBars;  // names of the classes, one for each world
    // While a panel hides the world, the camera usually zooms in, so that less is drawn.
    void (*ChangeHideZoom)(bool hide, float seconds) = nullptr;
    // The next two functions are called when no panel covers the main panel any more.
    void (*ShowNodeNewBox)(int extraId) = nullptr;  // shows new jewel boxes
    void (*ZoomCameraToMachine)() = nullptr;        // called only in the harbour, and only if AppStatic().CanFocusMachine is set

    static PanelRules& Get() { return Context::Of<PanelRules>(); }
};

// Something on a panel that isn't a widget, such as a character. It fades itself, in real time, because a CanvasGroup doesn't fade it.
struct IFadesWithPanel {
    virtual void AnimAlpha(float from, float to, float sec) = 0;

protected:
    ~IFadesWithPanel() = default;
};

}  // namespace CFramework
