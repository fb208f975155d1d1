#pragma once
// A cook's work: takes fish from the tub onto the board, makes dishes from it while a guest sits in the restaurant, puts them onto the
// belt, and calls a porter when tub and board are empty. The state lasts until the cook gets another one.
#include "core/BaseState.h"
#include "engine/time/Routine.h"
#include "world/presentation/BubbleRequests.h"

class BenchCom;
class CookingBenchModel;
class EventArgs;
class WorkerBaseCom;

class RestaurantCookState : public BaseState {
public:
    RestaurantCookState(WorkerBaseCom& cook, BenchCom& bench) : cook_(cook), bench_(bench) {}
    void Enter() override;
    void Execute() override {}
    void Exit() override;

private:
    Routine Work();
    Routine TakeFish();
    Routine CutDish();
    Routine Complain();
    void Speak(bool isSeaEmpty);
    void StopSpeaking();
    void OnBenchFishArrive(const EventArgs& args);
    void OnTutorialRestaurantCookStart() { isShown_ = true; }
    void OnManagerLvChange();
    CookingBenchModel& Bench() const;
    bool MayCook() const;
    WorkerBaseCom& cook_;
    BenchCom& bench_;
    TimeCounterBubbleInfo time_;
    DialogBubbleInfo words_;
    Routine complaint_;
    int waited_ = 0;        // seconds without fish since the cook last considered complaining
    bool isShown_ = false;  // the restaurant's tutorial has let the cooks begin
    bool mayComplain_ = false, speaks_ = false;
};
