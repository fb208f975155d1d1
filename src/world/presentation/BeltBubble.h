#pragma once
// A hand above the button of a belt without energy, which tells the player to tap there. Only one belt shows it at a time. If the belt is
// out of view, a marker leads to it.
#include "core/TimeCounter.h"
#include "engine/ui/Widget.h"
#include "world/presentation/BubbleCom.h"

class BeltBubble : public BubbleCom {
    REFLECTED
public:
    void Awake() override;
    void Init(const BubbleInfo& info) override;  // info.Id is the wharf's index
    void Update() override;
    void OnDestroy() override;
    // If a tap in this frame is on the button of a belt that runs by taps, the belt gets the tap, even if a treasure crate or its bubble
    // covers the button. Returns false if there is no such tap.
    static bool PassTapToBelt();

private:
    bool IsNeeded() const;
    bool IsTapped() const;
    void ShowHand(bool on);
    Part<GameObject> hand_{this, "Hand"};
    Ref<GameObject> belt_;
    TimeCounter empty_{3, 0};  // seconds without energy; after 3, the hand may appear
};
