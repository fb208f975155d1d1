#pragma once
// The guest who leaves his boat, sleigh or car: he walks along the square, waits at its end, and walks back when it leaves. A tap on him is a
// tap on what he came with.
#include "world/visitors/VipGuestCom.h"

class VipManCom : public VipGuestCom {
    REFLECTED
public:
    void SetPoint(std::vector<Vector3> point, IOnClick& ship);  // his way, from the ship on
    void ToVipRoom();
    void OnVipLeave() { hasClicked = true; }
    void ReturnShip(Vector3 seat, Callback<void()> act);  // called back when he is on board again
    void OnClick() override;

private:
    void GoAshore();
    void PlayWalkAnim(float pace);
    void PlayIdleAnim();
    std::vector<Vector3> m_MovePoint;
    Ref<IOnClick> ship_;
    bool hasClicked = true;  // there is nothing to be had from him
};
