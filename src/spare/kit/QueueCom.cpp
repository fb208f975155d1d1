#include "spare/kit/QueueCom.h"

#include "spare/words/OrrinExtension.h"
#include "engine/data/Fields.h"

namespace VelmGames {
FIELDS_OF(QueueCom, Component, enterPos, queuePos)

bool QueueCom::IsInsde(const IQueueable* p) const {
    return std::any_of(peoples.begin(), peoples.end(), [&](const Ref<IQueueable>& other) { return other == p; });
}

void QueueCom::AddPeople(IQueueable* p) {
    if (IsFull() || IsInsde(p)) return;
    peoples.push_back(p);
    p->currentQueue = this;
    Ref<IQueueable> who = p;
    p->MoveTo(GetEnterPos(), {this, [this, who] {
                                  if (who) MoveToAndStandAt(who.Get(), GetLastPosTransformInTheQueue());
                              }});
}

void QueueCom::RemovePeople(IQueueable* p) {
    p->currentQueue.Clear();
    std::erase_if(peoples, [&](const Ref<IQueueable>& other) { return other == p; });
}

void QueueCom::MoveToAndStandAt(IQueueable* p, GameObject* t) {
    Ref<IQueueable> who = p;
    Ref<GameObject> spot = t;
    p->MoveTo(t->Position(), {this, [this, who, spot] {
                                  if (!who || !spot) return;
                                  SetPeopleInPos(who.Get(), spot.Get());
                                  who->Idle();
                              }});
}

IQueueable* QueueCom::QueueMoveForward() {
    if (peoples.empty()) return nullptr;
    if (!peoples.front()) {
        peoples.erase(peoples.begin());
        return nullptr;
    }
    Ref<IQueueable> first = peoples.front();
    for (size_t i = 1; i < peoples.size() && i <= queuePos.size(); ++i)
        if (peoples[i]) MoveToAndStandAt(peoples[i].Get(), queuePos[i - 1].Get());
    RemovePeople(first.Get());
    first->OnExitQueue(this);
    onPeopleLeaveQueueCb(first.Get());
    return first.Get();
}

void QueueCom::SetPeopleInPos(IQueueable* p, GameObject* t) {
    p->SetAgentEnable(false);
    p->SetPos(t->Position());
    p->SetRot(t->Angles());
}

void QueueCom::MakePeopleInPos(IQueueable* p) {
    for (size_t i = 0; i < peoples.size() && i < queuePos.size(); ++i)
        if (peoples[i] == p) SetPeopleInPos(p, queuePos[i].Get());
}

bool QueueCom::IsFirstPeopleInPosition() const {
    return GetCurrentFirstPeople() && OrrinExtension::DistanceXZ(peoples[0]->GetPos(), queuePos[0]->Position()) <= 0.55f;
}
bool QueueCom::AllPeopleInPosition() const {
    for (size_t i = 0; i < peoples.size() && i < queuePos.size(); ++i)
        if (peoples[i] && OrrinExtension::DistanceXZ(peoples[i]->GetPos(), queuePos[i]->Position()) > 0.7f) return false;
    return true;
}
}  // namespace VelmGames
