#pragma once
// An important guest of an event world comes by car: it drives up, he gets out with his gift and waits, a tap on either opens his offer, and when
// that was taken or has run out he walks back and leaves. Aquarium and theme park have the same.
#include "core/TimeCounter.h"
#include "engine/time/Routine.h"
#include "engine/tween/Tween.h"
#include "world/visitors/VipVisitorCom.h"

class AquariumVipMan;

class AquariumVipCarCom : public VipVisitorCom {
    REFLECTED
public:
    enum class CarState { Cd, Moving, Enable };  // resting, on its way in or out, parked
    CarState CurrentState() const { return state_; }
    void Awake() override;
    void Update() override;

protected:
    virtual float GetMoveTime() const { return 3; }    // of each drive
    virtual float GetWaitTime() const { return 120; }  // the longest that it stands
    virtual TimeCounter GetColdDownTimer() const { return {120, 90}; }  // before the first one comes; the next ones take all of it
    virtual bool CanStepCDTime() const { return true; }
    virtual EVipType GetVipType() const { return CoinsOrDice(EVipType::AquariumCoin, EVipType::AquariumDice); }  // what the next one brings
    static EVipType CoinsOrDice(EVipType coins, EVipType dice);
    virtual void Enter();
    virtual void Exit();
    virtual void OnArrive();
    virtual float OnLeave();  // the seconds that he needs to get in
    bool IsOpen() const override { return state_ == CarState::Enable; }
    void Leave(bool isTaken) override;

private:
    void Stand();
    void Steer();
    Routine DriveOff(float pause);
    Ref<GameObject> enterPathRoot, exitPathRoot, particleRoot;
    Ref<AquariumVipMan> vipMan;
    TimeCounter WaitTimer, CdTimer;
    CarState state_ = CarState::Cd;
    Tween move_;
    Vector3 last_{0, 0, 0};  // where it was a frame ago
    bool isTaken_ = false;  // on its way in, by the sign in the side column
};
