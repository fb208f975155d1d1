#pragma once
// The strip in a world's top bar: the player's progress in the world's pass, and whether a gift can be claimed. A tap on the strip opens
// the pass. EventMissions can add missions below.
//
//     <PassStrip name="BattlePass" land="park"/>     <!-- in the top bar, in "Top/Currency" -->
//     strip->Follow(*BattlePass::Of(GameType::Reef), &ReefEvent::Inst());
#include "engine/scene/Ref.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"

class BaseEventsModel;
class BattlePass;

class EventStrip : public Component {
    REFLECTED
public:
    void Awake() override;
    void Follow(BattlePass& pass, BaseEventsModel* event = nullptr);  // `event`: the strip shows its remaining time

private:
    void Refresh();
    void UpdatePass(int lv);      // `lv`: number of levels that are reached
    void UpdateCumulativeCoin();  // updates the progress towards the next level
    void RefreshBattlePassRed();
    void RefreshTipHand();
    void ShowStarImage(int lv);
    void ShowStarEffect(int before, int lv);
    void ShowPassLv(int lv);
    void ShowStars(int count);
    int StarCount(int lv) const;
    void OnClickBattlePassButton();
    std::string land_ = "park", star_ = "star", place_;  // colour scheme; sprite of a reached level, and of one that isn't reached
    bool hasCount_ = true;                               // shows reached and all levels after the stars, such as 12/20
    Ref<BattlePass> pass_;
    bool hasTime_ = false;  // whether it shows how long an event lasts
    int lastStarLv_ = -1;  // level that the stars show; -1: none yet
    Tween change_;         // animation of the stars towards a new level
};
