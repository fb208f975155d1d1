#pragma once
// Moves panels in and out, in real time: with the effects of UIConfig, or with MoveIn() and MoveOut().
#include <vector>

#include "framework/ui/UIConfig.h"

class GameObject;

namespace CFramework {

class UIPanelTweenCtrl {
public:
    static void PushTweenInHandler(GameObject* go, const std::vector<eUIEffect>& options, float sec, bool needMainNodeAnim, bool needZoom);
    // Returns whether an effect runs; the panel must then stay open for `sec` seconds.
    static bool PopTweenOutHandler(GameObject* go, const std::vector<eUIEffect>& options, float sec, bool needMainNodeAnim, bool needZoom);
    // Sheets slide up and dialogs grow. Other panels fade in if isScreen is set, and otherwise appear immediately.
    static void MoveIn(GameObject* go, float sec, bool isScreen);
    // If the panel is visible, leaves a copy that moves or fades out and takes no touches.
    static void MoveOut(const GameObject& go, float sec);
    static bool IsScreen(const GameObject& go);  // whether one of its images is opaque and covers the whole screen
    static void FadeAway(GameObject* picture, float sec);
    static constexpr const char* Leaving = "Leaving";  // name of closed panels' copies and of masks that fade out
    static void Restore(GameObject* go);               // undoes all effects
};

}  // namespace CFramework
