#pragma once
// The guest whom the boat lands: he walks along the square, waits at its end, and walks back when the boat leaves. A tap on him is a
// tap on his boat.
#include "engine/physics/Collider.h"
#include "engine/time/Callback.h"
#include "engine/tween/Tween.h"

class VipManCom : public Component, public IWorldTap {
    LISTED
public:
    void SetPoint(std::vector<Vector3> point);
    void OnVipLeave() { hasClicked = true; }
    void ReturnShip(Callback<void()> act);  // called back when he is there
    void OnWorldTap(Vector3) override;

private:
    void PlayWalkAnim(float pace);
    void PlayIdleAnim();
    std::vector<Vector3> m_MovePoint;
    Tween way_;
    bool hasClicked = false;
};
