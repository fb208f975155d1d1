#pragma once
// The large chest behind the dice board. It is closed until the map's key is found, and stays open after the last map's key.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class ClipPlayer;

class MonopolyChestCom : public Component {
    REFLECTED
public:
    void SetLv(int lv);              // selects its look, from 0
    float PlayOpenChestAnimation();  // returns the clip's length in seconds
    void PlayIdleAnimation(bool isEmptied);

private:
    Routine PlayParticle(float wait);
    void Shine(bool isOn);
    ClipPlayer* Clips() const;  // clip player of the visible look; null if that look has none
    Ref<GameObject> chestMeshRootTransform, particleSystem;
    Routine shining_;
};
