#pragma once
// The strip below a world's top bar: how far the player has climbed the world's pass, and the gift that waits there. All of it leads
// to the pass. What else a world shows, such as missions and a handle, hangs below the head.
//
//     <PassStrip name="BattlePass" land="park"/>     <!-- in the top bar, in "Top/Currency" -->
//     strip->Follow(*BattlePass::Of(GameType::Reef), &ReefEvent::Inst());
#include "engine/scene/Ref.h"
#include "engine/time/Routine.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"

class BaseEventsModel;
class BattlePass;

class EventStrip : public Component {
    REFLECTED
public:
    void Awake() override;
    void Follow(BattlePass& pass, BaseEventsModel* event = nullptr);  // the event: how long its world is open
    void OnEnable() override;

private:
    void Refresh();
    void UpdatePass(int lv);      // it has reached this level
    void UpdateCumulativeCoin();  // it has come nearer to the next one
    void RefreshBattlePassRed();
    void RefreshTipHand();
    void RefreshTime();           // red on the last day
    Routine Tick();
    void ShowStarImage(int lv);
    void ShowStarEffect(int before, int lv);
    void ShowPassLv(int lv);
    void Light(int count);
    int Lit(int lv) const;
    void OnClickBattlePassButton();
    std::string land_ = "park", star_ = "star", place_;  // the world's colour; what stands for a level, and where one can come
    bool hasCount_ = true;                               // "12/20" behind the stars
    Ref<BattlePass> pass_;
    Ref<BaseEventsModel> event_;
    int lastStarLv_ = -1;  // shown
    Tween change_;    // to it
};
