#pragma once
// Two things in the lagoon that the player can tap: an oyster that gives pearls once a day, and the crab that opens the upgrades.
#include "engine/physics/Collider.h"

class NetFishPearlOysterClickCom : public Component, public IOnClick {
    REFLECTED
public:
    void Init();
    void Update() override;  // an empty oyster checks every second whether a new day has begun
    void OnClick() override;

private:
    Ref<GameObject> TargetEffectGo;  // the oyster's pearl, visible until today's pearls are taken
    bool _canClick = false;
    float sinceCheck_ = 0;
};

class NetFishUpgradeClickCom : public Component, public IOnClick {
    REFLECTED
public:
    void OnClick() override;

private:
    void OnClickSound();
};
