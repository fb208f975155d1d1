#pragma once
// Points from the edge of the screen at what waits for the player: a belt that has run empty, the next thing he can build, or the market's full
// heap of money. It is quiet while he sees it, and while the world plays something. A tap goes there, and opens what can be opened.
#include "engine/ui/Widget.h"
#include "world/presentation/BubbleCom.h"

class EventArgs;

class CanUnlockTip : public BubbleCom {
    REFLECTED
public:
    static constexpr int Belt = -3013;  // the belt that asks. The market's heap is -Const::MarketMoneyFullTip, all other ids are things to build
    void Awake() override;
    void Init(const BubbleInfo& info) override;
    void LateUpdate() override;

private:
    void OpenUI();
    void LookLikeCash();
    GameObject* Panel() const;
    bool IsBelowButton(Vector2 place) const;
    void OnDestroyInfluence(const EventArgs& args);
    Ref<GameObject> target_;
    Part<GameObject> icon_{this, "Icon"};
    Part<GameObject> arrow_{this, "Icon/ArrowPanel"};
    float bars_ = 180;       // so much of the world is covered above and below
    bool isQuiet_ = false;   // no finger reaches it
};
