#pragma once
// A VIP who leaves a boat or a sleigh, walks along a path, waits at its end, and returns before the vehicle leaves. A tap on the VIP is
// passed to the vehicle.
#include "world/visitors/VipGuestCom.h"

class VipManCom : public VipGuestCom {
    REFLECTED
public:
    void SetPoint(std::vector<Vector3> point, IOnClick& ship);  // the path, beginning at the vehicle
    void ToVipRoom();
    void OnVipLeave() { hasClicked = true; }
    void ReturnShip(Vector3 seat, Callback<void()> act);  // `act` is called when the VIP is on board again
    void OnClick() override;

private:
    void GoAshore();
    void PlayWalkAnim(float pace);
    void PlayIdleAnim();
    std::vector<Vector3> m_MovePoint;
    Ref<IOnClick> ship_;
    bool hasClicked = true;  // true: taps have no effect
};
