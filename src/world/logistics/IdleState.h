#pragma once
// The state of workers who have nothing to do or who work at a machine: they stay where they are.
#include "core/BaseState.h"

class WorkerBaseCom;

class IdleState : public BaseState {
public:
    explicit IdleState(WorkerBaseCom&) {}
    void Enter() override {}
    void Execute() override {}
    void Exit() override {}
};
