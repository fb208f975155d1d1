#pragma once
// A machine's worker brings what it has made to the belt, as long as there is more, and goes back to his post.
#include "core/BaseState.h"
#include "engine/time/Routine.h"

class CasesCom;
class WorkerBaseCom;

class PutItemState : public BaseState {
public:
    // Seconds: the turn to the machine, to the belt, until the crate leaves his hands, and the turn to his post.
    static constexpr float TurnToMachine = 0.3f, TurnToBelt = 0.3f, LetGo = 0.1f, TurnToPost = 0.3f;

    PutItemState(WorkerBaseCom& worker, CasesCom* cases) : worker_(worker), crate_(cases) {}
    void Enter() override;
    void Execute() override {}
    void Exit() override {}

private:
    Routine Work();
    void PutDown();
    WorkerBaseCom& worker_;
    Ref<CasesCom> crate_;
};
