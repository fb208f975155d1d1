#pragma once
// A porter brings a box of fish to a bench and goes home. Until he is there nobody can send him again.
#include "core/BaseState.h"
#include "core/Kinds.h"
#include "engine/time/Routine.h"

class BenchCom;
class WorkerBaseCom;

class RestaurantPorterState : public BaseState {
public:
    RestaurantPorterState(WorkerBaseCom& porter, SeafoodType fish, BenchCom& bench) : porter_(porter), bench_(bench), fish_(fish) {}
    int BenchId() const;
    bool IsBringing() const { return isBringing_; }  // not on his way back yet
    void Enter() override { Work(); }
    void Execute() override {}
    void Exit() override;

private:
    Routine Work();
    WorkerBaseCom& porter_;
    BenchCom& bench_;
    SeafoodType fish_;
    bool isBringing_ = true;
};
