#pragma once
// Moves panels in and out, in real time: the effects of the panel table, and for all others the house's own ways.
#include <vector>

#include "framework/ui/UIConfig.h"

class GameObject;

namespace CFramework {

class UIPanelTweenCtrl {
public:
    static void PushTweenInHandler(GameObject* go, const std::vector<eUIEffect>& options, float sec, bool needMainNodeAnim, bool needZoom);
    // True when something moves: the panel then stays for that long.
    static bool PopTweenOutHandler(GameObject* go, const std::vector<eUIEffect>& options, float sec, bool needMainNodeAnim, bool needZoom);
    // Sheets slide up from below, dialogs grow. What is neither lights up as a screen of its own, or stands still.
    static void MoveIn(GameObject* go, float sec, bool isScreen);
    // What has closed is still seen for a moment: a picture of it sinks or fades, and fingers pass it.
    static void MoveOut(const GameObject& go, float sec);
    static bool IsScreen(const GameObject& go);  // hides all that lies below, as soon as it has lit up
    static void FadeAway(GameObject* picture, float sec);
    static constexpr const char* Leaving = "Leaving";  // what is called so is only seen
    static void Restore(GameObject* go);  // as if no effect had run
};

}  // namespace CFramework
