#pragma once
// The boat of a VIP. It sails in, rocks at its berth, and leaves when its offer was taken or has ended. From the second chapter on, its
// passenger goes ashore while the boat is at its berth.
#include "engine/tween/Tween.h"
#include "world/visitors/VipVisitorCom.h"

class Particles;
class VipManCom;

class DolphinCom : public VipVisitorCom {
    REFLECTED
public:
    void Awake() override;
    void LateUpdate() override;
    VipManCom* GetVipMan() const { return vipManCom.Get(); }

protected:
    void Come() override { OnShowDolphin(10); }
    void Leave(bool isTaken) override;
    bool IsOpen() const override { return !hasClicked; }

private:
    void OnShowDolphin(float time);
    void Moor();
    void SailOff();
    void ShowWake(bool isOn);
    GameObject* Passenger() const;  // on the bow; hidden while the VIP is ashore
    std::vector<Vector3> Points() const;
    Ref<GameObject> path_, VipShip, foam_;
    Ref<VipManCom> vipManCom;
    Tween move_, rocking_;
    bool hasClicked = true;
};
