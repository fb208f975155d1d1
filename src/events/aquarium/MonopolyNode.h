#pragma once
// A field of the ring with the thing that lies on it: that bobs or turns, sinks a little when the submarine passes, and hides below it.
#include "engine/scene/Object.h"
#include "events/aquarium/AquariumBoard.h"

class MonopolyNode : public Tracked {
public:
    explicit MonopolyNode(GameObject& place) : place_(&place) {}
    void Dress(MonopolyRewardTypes type, int chestLevel);  // nothing when that lies there already
    void ShowItem(bool isShown);
    void ShowParticle(bool isOn);  // the submarine is on its way here
    float PlayOpenCaskAnimation();  // its seconds; 0 where no cask lies
    void PlayNormalCaskAnimation();
    void Shake();
    Vector3 Position() const { return place_->Position(); }

private:
    void BeginIdle();
    GameObject* Part(const char* path) const { return thing_ ? thing_->Find(path) : nullptr; }
    Ref<GameObject> place_, thing_;
    MonopolyRewardTypes type_ = MonopolyRewardTypes::None;
    int chestLevel_ = -1;
};
