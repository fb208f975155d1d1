#pragma once
// Who gets out of the car of an event world: he walks a short way, his gift dances over his head, and he walks back when the car leaves.
#include <vector>

#include "engine/physics/Collider.h"
#include "engine/tween/Tween.h"
#include "ui/pieces/EVipType.h"

class AquariumVipMan : public Component, public IOnClick {
    LISTED
public:
    static std::vector<Vector3> PointsOf(const GameObject& root);  // its children, in the world
    void Play(EVipType gift, IOnClick& car);
    float Back();  // the seconds that he needs
    void OnClick() override;

private:
    void Walk(std::vector<Vector3> way, Callback<void()> there);
    void Pose(const char* clip, float pace);
    Ref<GameObject> movePathRoot, coinParticle, diceParticle;
    Ref<IOnClick> car_;
    Tween way_;
    bool isBack_ = true;
};
