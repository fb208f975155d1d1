#pragma once
// An animal that wanders between fixed points of its water: it turns towards the next one, glides there, rests, and chooses again.
// Each kind says how fast, how smoothly and how long by overriding what it does otherwise.
#include "core/BaseFSMCom.h"
#include "engine/time/Routine.h"
#include "engine/tween/Tween.h"

class NetFishMoveState;

class NetFishBaseCom : public BaseFSMCom {
    REFLECTED
public:
    using Actions = std::vector<Callback<void()>>;
    std::vector<Vector3> TargetPositionVector3S;  // in the world
    Vector3 CurrentTargetPosition{0, 0, 0};       // the one chosen last
    std::shared_ptr<NetFishMoveState> MoveState;  // none before it wanders

    virtual float MoveSpeed();                    // metres a second
    virtual void PlayMoveAnimation() {}
    virtual void StopMoveAnimation() {}
    virtual float GetIdleTime();
    virtual Vector3 GetTargetPosition();          // any but the present one, which it then is
    virtual Vector3 GetPositionOffset() { return {0, 0, 0}; }  // from the points to where it floats
    virtual Actions GetExtraActions() { return {}; }  // what it may do beside gliding and resting
    virtual Ease GetEaseType() { return Ease::InOutSine; }
    virtual float GetRotateTime();
    virtual void ChangeBiologicState();           // decides anew
    virtual int GetAquariumBiologicalType() { return 0; }

    void MoveStart(std::vector<Vector3> movePoints);  // appears at one of them and wanders on; it must be switched on
    Routine Timer(float time, Callback<void()> execute);
    void OnDisable() override;
};

class NetFishMoveState : public BaseState {
public:
    // Busy: something else moves it, or nothing does. Whoever says so says Waiting afterwards.
    enum class BiologicalState { Idle, Moving, Waiting, Busy };
    BiologicalState CurrentBiologicalState = BiologicalState::Waiting;

    explicit NetFishMoveState(NetFishBaseCom& netFish) : _netFish(netFish) {}
    void Enter() override {}
    void Execute() override;
    void Exit() override;

private:
    void BiologicalMove();
    void BiologicalIdle();
    void WaitAfter(float seconds);
    NetFishBaseCom& _netFish;
    NetFishBaseCom::Actions _biologicalMoveActions;
    Tween turn_, move_;
};
