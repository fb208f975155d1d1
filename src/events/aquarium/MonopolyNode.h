#pragma once
// A square of the dice board with its item. Cards and chests move up and down, stars turn. The square sinks briefly when the submarine
// passes, and its item is hidden while the submarine is on it.
#include "events/aquarium/MonopolyPartCom.h"

struct MonopolyPartModel {
    int Index = 0;
    MonopolyRewardTypes RewardTypes = MonopolyRewardTypes::None;
    bool operator==(const MonopolyPartModel&) const = default;
};

class MonopolyNode : public Tracked {
public:
    MonopolyNode(const MonopolyPartModel& partModel, GameObject& shadow);
    void OnMapChanged(const MonopolyPartModel& changedModel);  // replaces base and item if the square's kind changed
    void SelectIndex(int selectIndex);                         // hides the item if the submarine is on this square, and shows it otherwise
    void SetLevel(int lv);                                     // selects the look of the chest, if the square has one
    void PreParticle(bool value);                              // true: sparks show that the submarine will stop here
    void CheckItemState(bool stop);                            // true stops the item's movement, false starts it
    void Shake();
    float PlayOpenCaskAnimation() { return _monopolyPart ? _monopolyPart->PlayOpenCaskAnimation() : 0; }
    void PlayNormalCaskAnimation();
    Vector3 Position() const { return _shadow->Position(); }

    // Opens a panel with what the player won here. Calls `onGetReward` when the panel closes, or immediately if none opens.
    void GetReward(const AquariumBoard::Landing& landing, Callback<void()> onGetReward);

private:
    MonopolyPartModel PartModel;
    Ref<GameObject> _shadow;
    Ref<MonopolyPartCom> _monopolyPart;
};
