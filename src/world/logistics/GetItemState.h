#pragma once
// A machine's worker at his post. He takes what his machine can use off the belt, piles it on his arms, and brings it when the batch
// is full. Then the machine works.
#include "core/BaseState.h"
#include "engine/time/Routine.h"

class CasesCom;
class EmptyCasesCom;
class WorkerBaseCom;

class GetItemState : public BaseState {
public:
    // Seconds: the turn to a crate, back to the post, to the machine, and until it begins.
    static constexpr float TurnToCrate = 0.2f, TurnBack = 0.3f, TurnToMachine = 0.3f, LetGo = 0.2f;

    explicit GetItemState(WorkerBaseCom& worker) : worker_(worker) {}
    void Enter() override;
    void Execute() override {}
    void Exit() override;

private:
    Routine Work();
    EmptyCasesCom* GetCases() const;  // the slot that passes him, or none
    bool Take();
    Routine PutCases();
    void Pile(CasesCom& cases);
    WorkerBaseCom& worker_;
    Ref<CasesCom> crate_;
    int piled_ = 0;
    bool isFull_ = false;
};
