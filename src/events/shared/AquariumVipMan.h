#pragma once
// The VIP of an AquariumVipCarCom. The VIP gets out, walks a short way with coins or dice floating overhead, and walks back before the car
// leaves. In an open car the VIP is visible during the drive.
#include "ui/pieces/EVipType.h"
#include "world/visitors/VipGuestCom.h"

class AquariumVipMan : public VipGuestCom {
    REFLECTED
public:
    static std::vector<Vector3> PointsOf(const GameObject& root);  // world positions of the object's children
    void Ride(GameObject& seat);
    void Play(EVipType gift, IOnClick& car);
    float Back();  // returns the seconds until the VIP is in the car
    void OnClick() override;
    void Awake() override;

private:
    static constexpr float GrowSeconds = 0.3f;  // seconds in which the VIP grows out of a closed car, or shrinks into it
    void Grow(float size, float after);
    void Stroll(std::vector<Vector3> way, Callback<void()> onArrival);
    void Pose(const char* clip, float pace);
    Ref<GameObject> movePathRoot, coinParticle, diceParticle;
    Ref<IOnClick> car_;
    Ref<GameObject> walkParent_, seat_;  // the VIP's parent while walking, and the seat in an open car
    float worldScale_ = 1;               // units per metre
    bool isBack_ = true;
};
