#pragma once
// A table of panels, by the names of their classes: their effects, whether the main panel fades out while they are open, and whether they
// hide the world.
#include <string_view>
#include <vector>

enum class eUIEffect {
    TweenAlphaIn, TweenHorizontalIn, TweenVerticalIn, TweenScaleIn, TweenScaleVerticalIn_PunchScaleEnd, TweenEmptyIn,
    TweenAlphaOut, TweenHorizontalOut, TweenVecticalOut, TweenScaleOut, TweenVerticalOut_PunchStart, TweenEmptyOut,
};

namespace CFramework {

struct UIConfigData {
    std::vector<eUIEffect> m_inEffects, m_outEffects;
    bool m_needMainNodeAnim = false;  // the main panel fades out while this panel is open
    bool isHideScene = false;         // the panel hides the world, whose camera then usually zooms in
};

class UIConfig {
public:
    static const UIConfigData fullUiAnim, fullUiNoHideMainAnim, fullNoAnim, popUiAnim, popUiHideMainAnim, managerDetailAnim;
    // Null if the table has no row for this class.
    static const UIConfigData* GetUIConfig(std::string_view type);
};

}  // namespace CFramework
