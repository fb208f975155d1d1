#pragma once
// What the panels need to know of the game around them. app/ fills it in; what is empty doesn't exist.
#include <string_view>
#include <vector>

#include "engine/Context.h"

namespace CFramework {

struct PanelRules {
    std::vector<std::string_view> mainPanels, topBars;            // classes, one for each world
    void (*ChangeHideZoom)(bool hide, float seconds) = nullptr;   // the world's camera makes room for a full screen
    // Once no panel covers the main one any more:
    void (*ShowNodeNewBox)(int extraId) = nullptr;                // gem boxes that wait to be seen
    void (*ZoomCameraToMachine)() = nullptr;                      // in the normal world, when it was asked for

    static PanelRules& Get() { return Context::Of<PanelRules>(); }
};

// A figure on a panel that is no widget and therefore fades by itself, in real time.
struct IFadesWithPanel {
    virtual void AnimAlpha(float from, float to, float sec) = 0;

protected:
    ~IFadesWithPanel() = default;
};

}  // namespace CFramework
