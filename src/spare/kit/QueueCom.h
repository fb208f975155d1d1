#pragma once
// People who queue at fixed positions. The first position is the front.
#include "engine/scene/Object.h"
#include "engine/time/Callback.h"

namespace VelmGames {
class QueueCom;

struct IQueueable : Tracked {
    Ref<QueueCom> currentQueue;
    virtual void MoveTo(Vector3 p, Callback<void()> cb) = 0;
    virtual void Idle() = 0;
    virtual Vector3 GetPos() = 0;
    virtual void SetPos(Vector3 p) = 0;
    virtual void SetRot(Vector3 r) = 0;
    virtual void SetAgentEnable(bool enable) = 0;
    virtual void OnExitQueue(QueueCom* q) = 0;
};

class QueueCom : public Component {
    REFLECTED
public:
    Ref<GameObject> enterPos;
    std::vector<Ref<GameObject>> queuePos;
    std::vector<Ref<IQueueable>> peoples;
    Callback<void(IQueueable*)> onPeopleLeaveQueueCb;

    virtual void AddPeople(IQueueable* p);
    virtual void RemovePeople(IQueueable* p);
    virtual void MoveToAndStandAt(IQueueable* p, GameObject* t);
    virtual IQueueable* QueueMoveForward();
    virtual bool IsFull() const { return !peoples.empty() && peoples.size() >= queuePos.size(); }
    bool IsInsde(const IQueueable* p) const;
    void SetPeopleInPos(IQueueable* p, GameObject* t);
    void MakePeopleInPos(IQueueable* p);
    IQueueable* GetCurrentFirstPeople() const { return peoples.empty() ? nullptr : peoples.front().Get(); }
    bool IsFirstPeopleInPosition() const;
    bool AllPeopleInPosition() const;
    GameObject* GetLastPosTransformInTheQueue() const { return queuePos[peoples.empty() ? 0 : std::min(peoples.size(), queuePos.size()) - 1].Get(); }
    Vector3 GetLastPosInTheQueue() const { return GetLastPosTransformInTheQueue()->Position(); }
    Vector3 GetEnterPos() const { return enterPos->Position(); }
    bool IsEmpty() const { return peoples.empty(); }
    int GetCurrentPeopleNum() const { return int(peoples.size()); }
    int GetOpenQueuePosNum() const { return int(queuePos.size()) - int(peoples.size()); }
    void CleanPeoples() { peoples.clear(); }
};
}  // namespace VelmGames
