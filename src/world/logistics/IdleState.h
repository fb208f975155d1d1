#pragma once
// Who has nothing to do, or works at a machine: it stands where it is.
#include "core/BaseState.h"

class WorkerBaseCom;

class IdleState : public BaseState {
public:
    explicit IdleState(WorkerBaseCom&) {}
    void Enter() override {}
    void Execute() override {}
    void Exit() override {}
};
