#pragma once
// A machine's worker waits at the belt. The worker takes crates that the machine can use, piles them up on the arms, and brings them to the
// machine when the batch is full. Then the machine starts.
#include "core/BaseState.h"
#include "engine/time/Routine.h"

class CasesCom;
class EmptyCasesCom;
class WorkerBaseCom;

class GetItemState : public BaseState {
public:
    // Seconds for the turn to a crate, the turn back, the turn to the machine, and until the machine starts.
    static constexpr float TurnToCrate = 0.2f, TurnBack = 0.3f, TurnToMachine = 0.3f, ReleaseTime = 0.2f;

    explicit GetItemState(WorkerBaseCom& worker) : worker_(worker) {}
    void Enter() override;
    void Execute() override {}
    void Exit() override;

private:
    Routine Work();
    EmptyCasesCom* GetCases() const;  // the slot that passes the worker now, or null
    bool Take();
    Routine PutCases();
    void Pile(CasesCom& cases);
    WorkerBaseCom& worker_;
    Ref<CasesCom> crate_;
    int piled_ = 0;
    bool isFull_ = false;
};
