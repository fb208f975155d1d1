#pragma once
// The large chest behind the ring. It sleeps until its key is found, and stays open once the last animal is free.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class ClipPlayer;

class MonopolyChestCom : public Component {
    REFLECTED
public:
    void SetLv(int lv);             // one of its looks
    float PlayOpenChestAnimation();  // its seconds
    void PlayIdleAnimation(bool isEmptied);

private:
    Routine PlayParticle(float wait);
    void Shine(bool isOn);
    ClipPlayer* Clips() const;  // of the look that is shown
    Ref<GameObject> chestMeshRootTransform, particleSystem;
    Routine shining_;
};
