#pragma once
// Points from the edge of the screen at what the player can build next, while that is out of sight. A tap goes there.
#include "engine/ui/Widget.h"
#include "world/presentation/BubbleCom.h"

class EventArgs;

class CanUnlockTip : public BubbleCom {
    LISTED
public:
    static constexpr int Cash = -3012;  // the market's heap; all other ids are machines
    void Awake() override;
    void Init(const BubbleInfo& info) override;
    void LateUpdate() override;

private:
    void OpenUI();
    void OnDestroyInfluence(const EventArgs& args);
    Ref<GameObject> icon_, arrow_, target_;
    int machine_ = 0;
};
