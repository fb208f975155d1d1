#pragma once
// A scene component with a state machine, `fsm`, which is null before Awake(). The state machine runs only when derived classes that
// override Awake() or Update() call the base class's.
#include "core/EvtDispatcher.h"
#include "core/FSM.h"
#include "core/SupportBehavior.h"

class BaseFSMCom : public Component {
    REFLECTED
public:
    void Awake() override;
    void Update() override;

    void ChangeState(FSM::State s) { fsm->ChangeState(std::move(s)); }
    void StopCurrentState() { fsm->StopCurrentState(); }
    void SetDefaultState(FSM::State s) { fsm->SetDefaultState(std::move(s)); }
    void SetNextState(FSM::State s) { fsm->SetNextState(std::move(s)); }
    BaseState* GetCurrentState() const { return fsm->GetCurrentState(); }
    BaseState* GetDefaultState() const { return fsm->GetDefaultState(); }
    BaseState* GetNextState() const { return fsm->GetNextState(); }

protected:
    std::unique_ptr<FSM> fsm;
};

// Offers the event bus and the callbacks of SupportBehavior as virtual methods. No class derives from it today.
class BaseBehavior : public BaseFSMCom {
    REFLECTED
public:
    using Action = SupportBehavior::Action;
    virtual void AddListener(Events evt, EvtDispatcher::Handler cb) { EvtDispatcher::AddListener(evt, std::move(cb)); }
    virtual void RemoveListener(Events evt, const EvtDispatcher::Handler& cb) { EvtDispatcher::RemoveListener(evt, cb); }
    virtual void AddCbAfter(float s, Action cb, bool unscaleTime) { SupportBehavior::AddCallbackAfter(s, std::move(cb), unscaleTime); }
    virtual void RemoveCbAfter(const Action& cb) { SupportBehavior::RemoveCallback(cb); }
    virtual void AddUpdateCb(Action cb) { SupportBehavior::AddUpdateAction(std::move(cb)); }
    virtual void RemoveUpdateCb(const Action& cb) { SupportBehavior::RemoveUpdateAction(cb); }
    virtual void AddFixedUpdateCb(Action cb) { SupportBehavior::AddFixedUpdateAction(std::move(cb)); }
    virtual void RemoveFixedUpdateCb(const Action& cb) { SupportBehavior::RemoveFixedUpdateAction(cb); }
    virtual void AddLateUpdateCb(Action cb) { SupportBehavior::AddLateUpdateAction(std::move(cb)); }
    virtual void RemoveLateUpdateCb(const Action& cb) { SupportBehavior::RemoveLateUpdateAction(cb); }
};
