#pragma once
// A VIP who leaves a boat or a sleigh, walks along the square, waits at its end, and walks back when the vehicle leaves. A tap on the VIP
// is passed to the vehicle.
#include "world/visitors/VipGuestCom.h"

class VipManCom : public VipGuestCom {
    REFLECTED
public:
    void SetPoint(std::vector<Vector3> point, IOnClick& ship);  // the path, from the vehicle on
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
