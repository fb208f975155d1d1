#pragma once
// The car of a VIP in an event world. It drives up; the VIP gets out with a gift and waits. A tap on either opens the offer. When the offer
// is taken or has expired, the VIP walks back and the car leaves. Used in the aquarium and the theme park.
#include "core/TimeCounter.h"
#include "engine/time/Routine.h"
#include "engine/tween/Tween.h"
#include "world/visitors/VipVisitorCom.h"

class AquariumVipMan;

class AquariumVipCarCom : public VipVisitorCom {
    REFLECTED
public:
    enum class CarState { Cd, Moving, Enable };  // between two cars; driving in or leaving; parked with an offer
    CarState CurrentState() const { return state_; }
    void Awake() override;
    void Update() override;

protected:
    virtual float GetMoveTime() const { return 3; }    // seconds of each drive
    virtual float GetWaitTime() const { return 120; }  // seconds until the offer of a parked car expires
    // Seconds between two cars, and the seconds that have already passed when the world opens.
    virtual TimeCounter GetColdDownTimer() const { return {120, 90}; }
    virtual bool CanStepCDTime() const { return true; }
    virtual EVipType GetVipType() const { return CoinsOrDice(EVipType::AquariumCoin, EVipType::AquariumDice); }  // gift of the next VIP
    static EVipType CoinsOrDice(EVipType coins, EVipType dice);
    virtual void Enter();
    virtual void Exit();
    virtual void OnArrive();
    virtual float OnLeave();  // returns the seconds until the VIP is in the car
    bool IsOpen() const override { return state_ == CarState::Enable; }
    void Leave(bool isTaken) override;

private:
    void OnParked();
    void Steer();
    Routine DriveOff(float pause);
    Ref<GameObject> enterPathRoot, exitPathRoot, particleRoot;
    Ref<AquariumVipMan> vipMan;
    TimeCounter WaitTimer, CdTimer;
    CarState state_ = CarState::Cd;
    Tween move_;
    Vector3 last_{0, 0, 0};  // position in the previous frame
    bool isTaken_ = false;   // whether the offer ended while the car was still driving in
};
