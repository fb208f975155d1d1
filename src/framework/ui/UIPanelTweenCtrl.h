#pragma once
// Moves panels in and out, in real time: with the effects of UIConfig, or with MoveIn() and MoveOut().
#include <vector>

#include "framework/ui/UIConfig.h"

class GameObject;

namespace CFramework {

class UIPanelTweenCtrl {
public:
    static void PushTweenInHandler(GameObject* go, const std::vector<eUIEffect>& options, float sec, bool needMainNodeAnim, bool needZoom);
    // Returns true if something moves; the panel must then stay for `sec` seconds.
    static bool PopTweenOutHandler(GameObject* go, const std::vector<eUIEffect>& options, float sec, bool needMainNodeAnim, bool needZoom);
    // Sheets slide up, dialogs grow. Other panels fade in if isScreen is set, and otherwise don't move.
    static void MoveIn(GameObject* go, float sec, bool isScreen);
    // Leaves a copy of the closed panel, which moves or fades out and takes no touches.
    static void MoveOut(const GameObject& go, float sec);
    static bool IsScreen(const GameObject& go);  // whether an opaque Image covers everything below the panel
    static void FadeAway(GameObject* picture, float sec);
    static constexpr const char* Leaving = "Leaving";  // name of objects that are only visible until they have faded out
    static void Restore(GameObject* go);               // undoes all effects
};

}  // namespace CFramework
