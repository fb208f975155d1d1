#pragma once
// Small sprites that fall endlessly in front of an offer's picture, each with a random position, size and angle. All are copies of the
// child "Icon". The children "Left" and "Right" limit where they fall.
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
