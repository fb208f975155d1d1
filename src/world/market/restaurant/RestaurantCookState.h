#pragma once
// A cook's work, for as long as there is a restaurant: fish from his tub onto the board, from there dish after dish onto the belt
// while guests are there, and a call for a porter when the tub is empty.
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
    int waited_ = 0;  // seconds, since he last thought of complaining
    bool isShown_ = false;  // to a new player, who is watching now
    bool mayComplain_ = false, speaks_ = false;
};
