#pragma once
// A porter takes a crate of fish out of the warehouse, brings it to a bench and returns. The porter can't be sent again before this state ends.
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
    bool IsBringing() const { return isBringing_; }  // the porter's crate isn't at the bench yet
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
