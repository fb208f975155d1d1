#pragma once
// A hand over a belt that has run out of energy: tap here. Only one belt asks at a time. Where it is out of sight, a marker leads there.
#include "core/TimeCounter.h"
#include "engine/ui/Widget.h"
#include "world/presentation/BubbleCom.h"

class BeltBubble : public BubbleCom {
    REFLECTED
public:
    void Awake() override;
    void Init(const BubbleInfo& info) override;  // its Id is the wharf's index
    void Update() override;
    void OnDestroy() override;
    // Whether this frame's tap lies on the button of a belt that is turned by hand. Then it turns that belt, whatever rides over it.
    static bool TakesTap();

private:
    bool IsNeeded() const;
    bool IsTapped() const;
    void ShowHand(bool on);
    Part<GameObject> hand_{this, "Hand"};
    Ref<GameObject> belt_;
    TimeCounter empty_{3, 0};  // how long the belt has stood still
};
