#include "events/shared/NetFishBaseCom.h"

#include "core/ExpansionMethod.h"
#include "engine/data/Fields.h"

FIELDS_OF(NetFishBaseCom, BaseFSMCom)

static float RandomBetween(float from, float to) { return Random::Shared().Range(from, to); }

float NetFishBaseCom::MoveSpeed() { return RandomBetween(0.5f, 1); }
float NetFishBaseCom::GetIdleTime() { return RandomBetween(3, 5); }
float NetFishBaseCom::GetRotateTime() { return RandomBetween(0.3f, 0.7f); }
Vector3 NetFishBaseCom::GetTargetPosition() {
    auto isAnother = [this](const Vector3& point) { return point != CurrentTargetPosition; };
    return CurrentTargetPosition = ExpansionMethod::GetRandomElement(TargetPositionVector3S, isAnother);
}

void NetFishBaseCom::MoveStart(std::vector<Vector3> movePoints) {
    TargetPositionVector3S = std::move(movePoints);
    for (Vector3& point : TargetPositionVector3S) point += GetPositionOffset();
    CurrentTargetPosition = ExpansionMethod::GetRandomElement(TargetPositionVector3S);
    Object()->SetPosition(CurrentTargetPosition);
    ChangeBiologicState();
}

void NetFishBaseCom::ChangeBiologicState() {
    MoveState = std::make_shared<NetFishMoveState>(*this);
    ChangeState(MoveState);
}

Routine NetFishBaseCom::Timer(float time, Callback<void()> execute) {
    co_await Seconds(time);
    execute();
}

void NetFishBaseCom::OnDisable() { StopCurrentState(); }

void NetFishMoveState::Execute() {
    if (CurrentBiologicalState != BiologicalState::Waiting) return;
    _biologicalMoveActions = {{this, &NetFishMoveState::BiologicalMove}, {this, &NetFishMoveState::BiologicalIdle}};
    ExpansionMethod::Add(_biologicalMoveActions, _netFish.GetExtraActions());
    ExpansionMethod::GetRandomElement(_biologicalMoveActions)();
}

void NetFishMoveState::Exit() {
    turn_.Kill();
    move_.Kill();
}

void NetFishMoveState::BiologicalMove() {
    _netFish.PlayMoveAnimation();
    GameObject* body = _netFish.Object();
    Vector3 goal = _netFish.GetTargetPosition();
    float seconds = glm::distance(body->Position(), goal) / _netFish.MoveSpeed();
    Exit();  // stops the previous movement, which may still be running
    turn_ = Tweens::LookAt(body, goal, _netFish.GetRotateTime()).SetEase(Ease::InOutSine);
    move_ = Tweens::Move(body, goal, seconds).SetEase(_netFish.GetEaseType()).SetDelay(_netFish.GetRotateTime());
    WaitAfter(seconds + 0.5f);
    CurrentBiologicalState = BiologicalState::Moving;
}

void NetFishMoveState::BiologicalIdle() {
    _netFish.StopMoveAnimation();
    CurrentBiologicalState = BiologicalState::Idle;
    WaitAfter(_netFish.GetIdleTime());
}

void NetFishMoveState::WaitAfter(float seconds) {
    _netFish.Timer(seconds, {this, [this] { CurrentBiologicalState = BiologicalState::Waiting; }});
}
