#include "spare/kit/People.h"

#include "spare/words/OrrinExtension.h"
#include "spare/words/RandomUtils.h"
#include "engine/data/Fields.h"
#include "engine/nav/NavAgent.h"
#include "engine/time/Clock.h"

namespace VelmGames {
FIELDS_OF(BasePeopleCom, BaseFSMCom, agent, anim, animCom, moveAnimName, idleAnimName)
FIELDS_OF(WorkerCom, BasePeopleCom, caseObj, providers, receivers, carryMoveAnimName, pickupAnimName, dropAnimName)

constexpr float Reach = 0.2f;

void BasePeopleCom::Start() {
    if (!agent) agent = Object()->GetInChildren<NavAgent>(true);
    if (!animCom) animCom = Object()->GetInChildren<AnimCom>(true);
    if (!anim) anim = Object()->GetInChildren<ClipPlayer>(true);
    birthPos = Object()->Position();
    Idle();
}

void BasePeopleCom::Idle() { ChangeState(std::make_shared<BasePeopleIdleState>(this)); }
bool BasePeopleCom::IsIdle() const {
    return dynamic_cast<BasePeopleIdleState*>(GetCurrentState()) && (!agent || glm::dot(agent->Velocity(), agent->Velocity()) < 9.9999994e-11f);
}
void BasePeopleCom::Play(const std::string& n, float spd) {
    if (anim && anim->Has(n)) anim->Play(n, spd);
}
void BasePeopleCom::SetAgentEnable(bool enable) {
    if (agent) agent->SetEnabled(enable);
}

Routine BasePeopleCom::MoveTo(Vector3 pos, Callback<void()> cb) {
    arriveCb = std::move(cb);
    int walk = ++walks;
    if (OrrinExtension::DistanceXZ(Object()->Position(), pos) > Reach) {
        Play(moveAnimName);
        SetAgentEnable(true);
        if (agent) agent->WalkTo(pos);
        while (agent && agent->IsWalking()) {
            co_await RealSeconds(0.1f);
            if (walk != walks) co_return;  // another MoveTo() has replaced this walk
        }
        Play(idleAnimName);
    } else if (agent && agent->IsWalking()) {
        agent->Stop();
        Play(idleAnimName);
    }
    Object()->SetPosition(pos);
    Callback<void()> arrived = arriveCb;
    arrived();
}

void WorkerCom::Work(ProviderCom* p, ReceiverCom* r) { ChangeState(std::make_shared<WorkerWorkState>(this, p, r)); }

void WorkerIdleState::Execute() {
    float now = float(Clock::Now());
    if (now - lastCheckTime < 1) return;
    lastCheckTime = now;
    ProviderCom* found = nullptr;
    RandomUtils::RandomForeach(worker->providers, [&](const Ref<ProviderCom>& p) {
        if (p && p->currentCaseNum > 0 && p->CanTake(1)) found = p.Get();
        return found != nullptr;
    });
    if (!found) return;
    ReceiverCom* to = nullptr;
    RandomUtils::RandomForeach(worker->receivers, [&](const Ref<ReceiverCom>& r) {
        to = r.Get();
        return to != nullptr;
    });
    if (!to) return;
    found->Occupy(1);
    worker->Work(found, to);
}

WorkerWorkState::WorkerWorkState(WorkerCom* w, ProviderCom* p, ReceiverCom* r) : worker(w), provider(p), receiver(r) {
    if (worker->animCom) worker->animCom->onAnimEvtCb = {this, &WorkerWorkState::OnAnimEvt};
}

void WorkerWorkState::Enter() {
    if (provider && provider->GetProvidePos())
        worker->MoveTo(provider->GetProvidePos()->Position(), {this, &WorkerWorkState::AtProvider});
    else
        worker->Idle();
}

void WorkerWorkState::AtProvider() {
    worker->SetAgentEnable(false);
    worker->Object()->SetRotation(provider->GetProvidePos()->Rotation());
    worker->Play(worker->pickupAnimName);
    SupportBehavior::AddCallbackAfter(worker->anim ? worker->anim->Length(worker->pickupAnimName) : 0, {this, &WorkerWorkState::ToReceiver}, false);
}

void WorkerWorkState::ToReceiver() {
    if (receiver && receiver->GetReceivePos())
        worker->MoveTo(receiver->GetReceivePos()->Position(), {this, &WorkerWorkState::AtReceiver});
    else
        worker->Idle();
}

void WorkerWorkState::AtReceiver() {
    worker->SetAgentEnable(false);
    worker->Object()->SetRotation(receiver->GetReceivePos()->Rotation());
    worker->Play(worker->dropAnimName);
    SupportBehavior::AddCallbackAfter(worker->anim ? worker->anim->Length(worker->dropAnimName) : 0, {this, &WorkerWorkState::Finish}, false);
}
void WorkerWorkState::Finish() { worker->Idle(); }

void WorkerWorkState::OnAnimEvt(const std::string& evt) {
    bool up = evt.find(worker->pickupAnimName) != std::string::npos, down = evt.find(worker->dropAnimName) != std::string::npos;
    if (worker->caseObj && (up || down)) worker->caseObj->SetActive(up);
    if (up && provider) provider->TakeAway(1);
    if (down && receiver) receiver->Receive(1);
}

void WorkerWorkState::Exit() { SupportBehavior::RemoveCallback({this, &WorkerWorkState::ToReceiver}); }
}  // namespace VelmGames
