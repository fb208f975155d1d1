#pragma once
// A porter takes a crate of fish out of the store, brings it to a bench and goes home. Until he is there nobody can send him again.
#include "core/BaseState.h"
#include "core/Kinds.h"
#include "engine/time/Routine.h"

class BenchCom;
class RestaurantLoungeCom;
class WorkerBaseCom;

class RestaurantPorterState : public BaseState {
public:
    RestaurantPorterState(WorkerBaseCom& porter, SeafoodType fish, BenchCom& bench, RestaurantLoungeCom& lounge)
        : porter_(porter), bench_(bench), lounge_(lounge), fish_(fish) {}
    int BenchId() const;
    bool IsBringing() const { return isBringing_; }  // not on his way back yet
    void Enter() override { Work(); }
    void Execute() override {}
    void Exit() override;

private:
    Routine Work();
    void TakeCrate();
    WorkerBaseCom& porter_;
    BenchCom& bench_;
    RestaurantLoungeCom& lounge_;
    SeafoodType fish_;
    bool isBringing_ = true;
};
