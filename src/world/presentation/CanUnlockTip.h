#pragma once
// A marker at the edge of the screen that points to what waits for the player: a belt without energy, the next thing to build, or the market's
// full till. It is hidden while its target is in view. A tap moves the camera there and, if the target takes taps, also taps the target.
#include "engine/ui/Widget.h"
#include "world/presentation/BubbleCom.h"

class EventArgs;

class CanUnlockTip : public BubbleCom {
    REFLECTED
public:
    // Id for the belt without energy. The id of the market's money is -Const::MarketMoneyFullTip; all other ids are things to build.
    static constexpr int Belt = -3013;
    void Awake() override;
    void Init(const BubbleInfo& info) override;
    void LateUpdate() override;

private:
    void OpenUI();
    void ShowAsCash();
    GameObject* Panel() const;
    bool IsBelowButton(Vector2 place) const;
    void OnDestroyInfluence(const EventArgs& args);
    Ref<GameObject> target_;
    Part<GameObject> icon_{this, "Icon"};
    Part<GameObject> arrow_{this, "Icon/ArrowPanel"};
    float bars_ = 180;           // design units that bars cover at the top and at the bottom
    bool isHudBlocked_ = false;  // the HUD takes no touches now
};
