#pragma once
// What lies on a field of the ring. The templates in Aquarium/ have it, one for each kind of field.
#include "events/aquarium/AquariumBoard.h"
#include "engine/scene/Object.h"

class ClipPlayer;

class MonopolyPartCom : public Component {
    REFLECTED
public:
    GameObject* Item() const { return item.Get(); }  // coins, a cask, a card, a star, a chest
    void ShowItem(bool isShown);                     // it shrinks away and grows again
    void SetLv(int lv);                              // of a chest
    void PreParticle(bool isOn);
    float PlayOpenCaskAnimation();                   // its seconds; 0 for what is no cask
    void PlayNormalCaskAnimation();
    void ResetItemPosition();  // to its place, and in sight
    void Awake() override;

private:
    Ref<GameObject> item, particle;
    Ref<ClipPlayer> animation_;
    Vector3 _defaultItemPos{0, 0, 0}, _defaultItemScale{1, 1, 1};
    bool _isItemShown = true;
};

// They are kept for the next map while the world stands.
namespace MonopolySystem {
MonopolyPartCom* GetMonopolyPartGameObject(MonopolyRewardTypes types);
void RecyclingMonopolyPartGameObject(MonopolyPartCom& target);
}  // namespace MonopolySystem
