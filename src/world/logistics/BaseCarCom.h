#pragma once
// Whatever drives in the world: straight to a place, or along a way. It holds back while another one stands right before it, and goes on after
// five seconds all the same, so that nobody blocks the yard for good.
#include "core/BaseFSMCom.h"
#include "engine/tween/Tween.h"

class Follower;
class Spline;

class BaseCarCom : public BaseFSMCom {
    LISTED
public:
    virtual float GetNormalSpeed() const { return 3; }
    Routine DriveTo(Vector3 place);              // it turns on the way, and keeps its height
    Routine DriveAlong(Spline* way);             // from where it is to the beginning, then to the end
    Routine TurnTo(float angle, float seconds);  // in the world
    void Stop();                                 // where it is; a new way begins with that
    bool IsHeldBack() const { return heldFor_ > 0; }
    void Update() override;

private:
    Routine Straight(Vector3 place);
    Routine Along(Ref<Spline> way);
    bool IsBlocked() const;
    void Hold(bool on);
    void Steer();
    Follower* OnWay() const;
    Routine leg_;
    Tween drive_;
    float heldFor_ = 0, free_ = 0;  // seconds: so far, and until it looks out again
};
