#pragma once
// An airship that crosses the town now and then. Its passenger gives points for a video.
#include "core/TimeCounter.h"
#include "engine/tween/Tween.h"
#include "world/visitors/VipVisitorCom.h"

class Particles;

class TownAirShipCom : public VipVisitorCom {
    LISTED
public:
    void Awake() override;
    void Update() override;

private:
    void Leave(bool isTaken) override;
    bool IsOpen() const override { return trip_.IsActive(); }
    void Fly();
    void TryChangePath();
    Ref<GameObject> pointOne, pointTwo;
    Ref<Particles> bubbles_;
    TimeCounter timer_{180, 150};  // seconds from one trip to the next; the first comes soon
    Tween trip_;
    std::array<Vector3, 2> path_{};
};
