#pragma once
// Keeps all panels inside the part of the screen that no notch covers, 720 wide in the middle of wide windows. Backgrounds
// that shall reach the edges all the same are stretched over what the fit took away, now and after each change of the screen.
#include "engine/scene/Object.h"

namespace CFramework {

class SafeArea : public Component {
    REFLECTED
public:
    float heightDifference = 0;  // pixels that the safe area lacks in height

    void Refresh();
    void CheckSafeArea(GameObject* g);
    float GetWidth() const;  // taken away at the sides
    float GetHeight(bool /*isTutorial*/ = false) const { return heightDifference; }
    Vector2 GetSizeDelta() const;
    void Awake() override;

private:
    static Rect GetAndroidPSafeArea();
    void ApplySafeArea(Rect r);
    void Stretch(GameObject* g);
    Ref<GameObject> Panel;
    Rect LastSafeArea;
    Vector2 LastScreenSize{0, 0};
    bool conformX_ = true, conformY_ = true;
    float originHeight = 0, afterHeight = 0, tempHeight = 0, originWidth = 0, afterWidth = 0, tempWidth = 0;
    std::vector<Ref<GameObject>> backgrounds_;
};

// On a background of any panel.
class SafeAreaBackGroundFitCom : public Component {
    REFLECTED
public:
    void Awake() override;
};

}  // namespace CFramework
