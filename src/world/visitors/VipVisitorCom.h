#pragma once
// The base of VIPs, who come to a world with a gift for a video. A VIP appears together with the offer; a tap opens it; the VIP leaves when
// the offer was taken or has ended. Derived classes define how a VIP comes and leaves.
#include "engine/numbers/BigInteger.h"
#include "engine/physics/Collider.h"
#include "ui/pieces/EVipType.h"

class EventArgs;

class VipVisitorCom : public Component, public IOnClick {
    REFLECTED
public:
    void Awake() override;
    void OnClick() override;

protected:
    virtual void Come() {}
    virtual void Leave(bool /*isTaken*/) {}
    virtual bool IsOpen() const { return false; }  // whether the offer can be taken now
    virtual BigInteger Amount() const;             // worth of the crates that the helicopter buys; 0 for other VIPs
    EVipType type_ = EVipType::VipShip;            // kind of offer; change it only before the offer appears
    BigInteger promised_;                          // the reward that the panel showed

private:
    void OnShowAdRewardGameObject(const EventArgs& args);
    void OnADFinish(const EventArgs& args);
};
