#include "core/FSM.h"

#include "engine/time/Clock.h"

void FSM::ChangeState(State _state, int _priority) {
    if (!IsPriEqualOrThanCurrent(_priority)) return;
    SetNextState(std::move(_state), _priority);
    StopCurrentState();
}

void FSM::SetNextState(State state, int priority) {
    m_nextState = std::move(state);
    m_nextPriority = priority;
}
void FSM::ClearNextState() { SetNextState(nullptr); }

void FSM::Call(const std::vector<Hook>& hooks, BaseState* state) {
    for (size_t i = 0; i < hooks.size(); ++i) {  // by index, because a hook may add hooks
        try {
            Hook hook = hooks[i];
            hook(state);
        } catch (const std::exception& e) {
            Log::Error("{}", e.what());
        }
    }
}

void FSM::StopCurrentState() {
    if (State leaving = m_currentState) {
        leaving->Exit();
        Call(stateExits, leaving.get());
        m_currentState.reset();
    }
    m_currentPriority = DEFAULT_PRIORITY;
    if (!m_nextState) {
        if (!m_defaultState) return;
        SetNextState(m_defaultState);
    }
    State entered = m_currentState = std::move(m_nextState);
    m_currentPriority = m_nextPriority;
    ClearNextState();
    entered->Enter();
    // Enter() may have changed the state again: record the state that is current now.
    if (State now = m_currentState) {
        RecordStateTime(*now, float(Clock::Now()));
        Call(stateEnters, now.get());
    }
}

void FSM::Update() {
    if (State now = m_currentState) {
        now->Execute();
    } else if (m_defaultState) {
        m_currentState = m_defaultState;
        State entered = m_currentState;
        entered->Enter();
    }
}

void FSM::RecordStateTime(const BaseState& s, float t) { lastStateTime[typeid(s)] = t; }
float FSM::GetLastStateEnterTime(const BaseState& s) const {
    auto found = lastStateTime.find(typeid(s));
    return found == lastStateTime.end() ? -1 : found->second;
}
