#pragma once
// Small pictures that fall without end behind an offer, each at a place, size and tilt of its own. Its children "Left" and "Right" say where
// they fall, "Icon" is what falls.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class ShopPackageDropHelper : public Component {
    REFLECTED
public:
    void Init(GameObject& end, int count);
    void OnEnable() override;

private:
    Routine Fall(Ref<GameObject> icon, float delay);
    float minX_ = 0, maxX_ = 0, top_ = 0, bottom_ = 0;
    std::vector<Ref<GameObject>> icons_;
};
