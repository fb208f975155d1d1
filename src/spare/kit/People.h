#pragma once
// A person who walks, and a worker who carries crates from providers to receivers.
#include "core/BaseFSMCom.h"
#include "spare/kit/Stock.h"

class NavAgent;

namespace VelmGames {

class BasePeopleCom : public BaseFSMCom {
    REFLECTED
public:
    Ref<NavAgent> agent;
    Ref<ClipPlayer> anim;
    Ref<AnimCom> animCom;
    std::string moveAnimName = "move", idleAnimName = "idle";
    Vector3 birthPos{0, 0, 0};
    bool isDestroyed = false;

    void Start() override;
    void OnDestroy() override { isDestroyed = true; }
    virtual void Idle();
    bool IsIdle() const;
    void Play(const std::string& n, float spd = 1);
    Routine MoveTo(Vector3 pos, Callback<void()> cb);  // replaces a walk that hasn't ended
    void SetAgentEnable(bool enable);

private:
    Callback<void()> arriveCb;
    int walks = 0;
};

class BasePeopleIdleState : public BaseState {
public:
    explicit BasePeopleIdleState(BasePeopleCom* p) : people(p) {}
    void Enter() override { people->Play(people->idleAnimName); }
    void Execute() override {}
    void Exit() override {}

protected:
    Ref<BasePeopleCom> people;
};

class WorkerCom : public BasePeopleCom {
    REFLECTED
public:
    Ref<GameObject> caseObj;
    std::vector<Ref<ProviderCom>> providers;
    std::vector<Ref<ReceiverCom>> receivers;
    std::string carryMoveAnimName = "carry_move", pickupAnimName = "pickup", dropAnimName = "drop";
    void Work(ProviderCom* p, ReceiverCom* r);
};

// Searches for a crate to carry, once a second.
class WorkerIdleState : public BasePeopleIdleState {
public:
    explicit WorkerIdleState(WorkerCom* w) : BasePeopleIdleState(w), worker(w) {}
    void Execute() override;

private:
    Ref<WorkerCom> worker;
    float lastCheckTime = 0;
};

// Carries one crate from a provider to a receiver.
class WorkerWorkState : public BaseState {
public:
    WorkerWorkState(WorkerCom* w, ProviderCom* p, ReceiverCom* r);
    void Enter() override;
    void Execute() override {}
    void Exit() override;

private:
    void AtProvider();
    void ToReceiver();
    void AtReceiver();
    void Finish();
    void OnAnimEvt(const std::string& evt);
    Ref<WorkerCom> worker;
    Ref<ProviderCom> provider;
    Ref<ReceiverCom> receiver;
};

}  // namespace VelmGames
