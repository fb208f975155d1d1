#pragma once
// Who gets out of the car of an event world: he walks a short way, his gift dances over his head, and he walks back when the car leaves.
// In an open car one sees him come and go.
#include "ui/pieces/EVipType.h"
#include "world/visitors/VipGuestCom.h"

class AquariumVipMan : public VipGuestCom {
    REFLECTED
public:
    static std::vector<Vector3> PointsOf(const GameObject& root);  // its children, in the world
    void Ride(GameObject& seat);
    void Play(EVipType gift, IOnClick& car);
    float Back();  // the seconds that he needs
    void OnClick() override;
    void Awake() override;

private:
    static constexpr float Grows = 0.3f;  // out of his car, and shrinks as it takes him in
    void Grow(float size, float after);
    void Stroll(std::vector<Vector3> way, Callback<void()> onArrival);
    void Pose(const char* clip, float pace);
    Ref<GameObject> movePathRoot, coinParticle, diceParticle;
    Ref<IOnClick> car_;
    Ref<GameObject> room_, seat_;  // where he walks, and his place in the car
    float worldScale_ = 1;  // units to a metre
    bool isBack_ = true;
};
