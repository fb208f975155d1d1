#pragma once
// A field of the ring with the thing that lies on it: that bobs or turns, sinks a little when the submarine passes, and hides below it.
#include "events/aquarium/MonopolyPartCom.h"

struct MonopolyPartModel {
    int Index = 0;
    MonopolyRewardTypes RewardTypes = MonopolyRewardTypes::None;
    bool operator==(const MonopolyPartModel&) const = default;
};

class MonopolyNode : public Tracked {
public:
    MonopolyNode(const MonopolyPartModel& partModel, GameObject& shadow);
    void OnMapChanged(const MonopolyPartModel& changedModel);  // this lies there now
    void SelectIndex(int selectIndex);  // the submarine lies on that field
    void SetLevel(int lv);              // of the chest, where one lies
    void PreParticle(bool value);       // the submarine is on its way here
    void CheckItemState(bool stop);     // it bobs or turns
    void Shake();
    float PlayOpenCaskAnimation() { return _monopolyPart ? _monopolyPart->PlayOpenCaskAnimation() : 0; }
    void PlayNormalCaskAnimation();
    Vector3 Position() const { return _shadow->Position(); }

    // Shows what was won here. It is owed already, and paid when the player has seen it.
    void GetReward(const AquariumBoard::Landing& landing, Callback<void()> onGetReward);

private:
    MonopolyPartModel PartModel;
    Ref<GameObject> _shadow;
    Ref<MonopolyPartCom> _monopolyPart;
};
