#pragma once
// How each panel appears and disappears, whether the main panel fades out while it is open, and whether the world is hidden behind it. Panels are
// identified by the names of their classes.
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
    bool isHideScene = false;         // the camera of the world zooms away
};

class UIConfig {
public:
    static const UIConfigData fullUiAnim, fullUiNoHideMainAnim, fullNoAnim, popUiAnim, popUiHideMainAnim, managerDetailAnim;
    // Null if the table has no row for this class.
    static const UIConfigData* GetUIConfig(std::string_view type);
};

}  // namespace CFramework
