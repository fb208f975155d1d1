#pragma once
// The default state of workers: it does nothing, so other code can move them.
#include "core/BaseState.h"

class WorkerBaseCom;

class IdleState : public BaseState {
public:
    explicit IdleState(WorkerBaseCom&) {}
    void Enter() override {}
    void Execute() override {}
    void Exit() override {}
};
