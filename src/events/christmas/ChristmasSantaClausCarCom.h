#pragma once
// Santa's sleigh. It flies in with an important guest, who walks about and has coins for a video; then he gets in again, and it flies off.
#include "world/visitors/VipVisitorCom.h"

class Follower;
class VipManCom;

class ChristmasSantaClausCarCom : public VipVisitorCom {
    LISTED
public:
    void Awake() override;

protected:
    void Come() override;
    void Leave(bool isTaken) override;
    bool IsOpen() const override { return state_ == State::Waits; }

private:
    enum class State { Away, Comes, Waits, Boards, Goes };
    void SetSpline(const char* way, float partsPerSecond);
    void OnEnd();
    void SitDown();
    void FlyOff();
    Ref<Follower> ride_;
    Ref<VipManCom> guest_;
    Vector3 seat_{0, 0, 0}, seatAngles_{0, 0, 0};
    State state_ = State::Away;
};
