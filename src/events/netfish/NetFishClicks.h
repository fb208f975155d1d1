#pragma once
// What a tap finds beside the net: an oyster that gives pearls once a day, and the crab who knits better nets.
#include "engine/physics/Collider.h"

class NetFishPearlOysterClickCom : public Component, public IOnClick {
    REFLECTED
public:
    void Init();
    void Update() override;  // it opens again at midnight
    void OnClick() override;

private:
    Ref<GameObject> TargetEffectGo;  // the pearl, seen while it has some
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
