#pragma once
// Small pictures that fall endlessly behind an offer, each with a random position, size and angle. Its children "Left" and "Right" limit
// where they fall; "Icon" is the picture.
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
