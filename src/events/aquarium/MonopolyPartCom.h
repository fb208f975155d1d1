#pragma once
// What lies on a field of the ring. The templates in Aquarium/ have it, one for each kind of field.
#include "events/aquarium/AquariumBoard.h"
#include "engine/scene/Object.h"

class ClipPlayer;

class MonopolyPartCom : public Component {
    LISTED
public:
    GameObject* Item() const { return item.Get(); }  // coins, a cask, a card, a star, a chest
    void SetLv(int lv);                              // of a chest
    void PreParticle(bool isOn);
    float PlayOpenCaskAnimation();                   // its seconds; 0 for what is no cask
    void PlayNormalCaskAnimation();
    void ResetItemPosition();
    void Awake() override;

private:
    Ref<GameObject> item, particle;
    Ref<ClipPlayer> animation_;
    Vector3 _defaultItemPos{0, 0, 0};
};

// They are kept for the next map while the world stands.
namespace MonopolySystem {
MonopolyPartCom* GetMonopolyPartGameObject(MonopolyRewardTypes types);
void RecyclingMonopolyPartGameObject(MonopolyPartCom& target);
}  // namespace MonopolySystem
