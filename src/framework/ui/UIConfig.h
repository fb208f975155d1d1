#pragma once
// How each panel appears and disappears, whether the HUD makes room for it, and whether the world hides behind it. Panels
// are known by the names of their classes.
#include <string_view>
#include <vector>

enum class eUIEffect {
    TweenAlphaIn, TweenHorizontalIn, TweenVerticalIn, TweenScaleIn, TweenScaleVerticalIn_PunchScaleEnd, TweenEmptyIn,
    TweenAlphaOut, TweenHorizontalOut, TweenVecticalOut, TweenScaleOut, TweenVerticalOut_PunchStart, TweenEmptyOut,
};

namespace CFramework {

struct UIConfigData {
    std::vector<eUIEffect> m_inEffects, m_outEffects;
    bool m_needMainNodeAnim = false;  // the HUD fades out while the panel is open
    bool isHideScene = false;         // the world's camera zooms away
};

class UIConfig {
public:
    static const UIConfigData fullUiAnim, fullUiNoHideMainAnim, fullNoAnim, popUiAnim, popUiHideMainAnim, managerDetailAnim;
    // None for classes without a row.
    static const UIConfigData* GetUIConfig(std::string_view type);
};

}  // namespace CFramework
