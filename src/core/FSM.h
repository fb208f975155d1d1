#pragma once
// A state machine: a current state, at most one next state, and a default state that is entered when there is no next one. ChangeState() is
// ignored when its priority is below that of the current state. States are shared with the code that created them.
#include <memory>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "core/BaseState.h"
#include "engine/time/Callback.h"

class FSM {
public:
    using State = std::shared_ptr<BaseState>;
    using Hook = Callback<void(BaseState*)>;
    static constexpr int DEFAULT_PRIORITY = 1;

    void ChangeState(State _state, int _priority = DEFAULT_PRIORITY);
    void StopCurrentState();
    void Update();
    void SetNextState(State state, int priority = DEFAULT_PRIORITY);  // entered when the current state stops; the priorities aren't compared
    void ClearNextState();
    bool IsPriEqualOrThanCurrent(int p) const { return p >= m_currentPriority; }
    void SetDefaultState(State state) { m_defaultState = std::move(state); }
    BaseState* GetDefaultState() const { return m_defaultState.get(); }
    BaseState* GetCurrentState() const { return m_currentState.get(); }
    BaseState* GetNextState() const { return m_nextState.get(); }
    void RecordStateTime(const BaseState& s, float t);
    // Scaled seconds from the start of the game until a state of this class was last entered; -1: never. Entering the default state in
    // Update() doesn't count.
    float GetLastStateEnterTime(const BaseState& s) const;

    std::vector<Hook> stateExits, stateEnters;  // called after Exit() and Enter(), but not when Update() enters the default state

private:
    static void Call(const std::vector<Hook>& hooks, BaseState* state);
    State m_defaultState, m_currentState, m_nextState;
    int m_currentPriority = DEFAULT_PRIORITY, m_nextPriority = DEFAULT_PRIORITY;
    std::unordered_map<std::type_index, float> lastStateTime;
};
