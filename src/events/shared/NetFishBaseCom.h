#pragma once
// An animal that moves between fixed points. It repeatedly chooses at random whether it glides to another point, rests, or does something
// else from GetExtraActions(). Derived classes can change speed, easing and pauses.
#include "core/BaseFSMCom.h"
#include "engine/time/Routine.h"
#include "engine/tween/Tween.h"

class NetFishMoveState;

class NetFishBaseCom : public BaseFSMCom {
    REFLECTED
public:
    using Actions = std::vector<Callback<void()>>;
    std::vector<Vector3> TargetPositionVector3S;  // world positions
    Vector3 CurrentTargetPosition{0, 0, 0};       // the point that was chosen last
    std::shared_ptr<NetFishMoveState> MoveState;  // null before the first ChangeBiologicState()

    virtual float MoveSpeed();  // world units per second
    virtual void PlayMoveAnimation() {}
    virtual void StopMoveAnimation() {}
    virtual float GetIdleTime();
    virtual Vector3 GetTargetPosition();                       // chooses another random point and sets CurrentTargetPosition
    virtual Vector3 GetPositionOffset() { return {0, 0, 0}; }  // added to each point by MoveStart()
    virtual Actions GetExtraActions() { return {}; }           // what the animal may do besides gliding and resting
    virtual Ease GetEaseType() { return Ease::InOutSine; }
    virtual float GetRotateTime();
    virtual void ChangeBiologicState();  // starts a new MoveState
    virtual int GetAquariumBiologicalType() { return 0; }

    void MoveStart(std::vector<Vector3> movePoints);  // puts the animal at one of the points; call it after Awake()
    Routine Timer(float time, Callback<void()> execute);
    void OnDisable() override;
};

class NetFishMoveState : public BaseState {
public:
    // Busy: something else moves the animal, or it stays still. It continues when other code sets Waiting.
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
