#pragma once
// Somebody who comes to a world with a gift for a video: he appears when his offer does, a tap on him opens it, and he leaves when it
// was taken or has run out. Each visitor says how he comes and goes.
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
    virtual bool IsOpen() const { return false; }  // his offer can be taken
    virtual BigInteger Amount() const;             // of the offer, where he brings one of his own
    EVipType type_ = EVipType::VipShip;            // what he brings; who draws it anew does so before he comes
    BigInteger promised_;                          // what the player has seen and taken, however long he thought about it

private:
    void OnShowAdRewardGameObject(const EventArgs& args);
    void OnADFinish(const EventArgs& args);
};
