#pragma once
// The waiter collects tips automatically: first those that are already at free seats, then new ones in the order in which guests leave
// them. After each, the waiter returns to their post.
#include <vector>

#include "core/BaseState.h"
#include "engine/time/Routine.h"

class EventArgs;
class RestaurantMainCom;
class TipsCom;
class WorkerBaseCom;

class RestaurantWaiterState : public BaseState {
public:
    RestaurantWaiterState(WorkerBaseCom& waiter, RestaurantMainCom& restaurant) : waiter_(waiter), restaurant_(restaurant) {}
    void Enter() override;
    void Execute() override {}
    void Exit() override {}

private:
    Routine Work();
    void OnAddTips(const EventArgs& args);
    bool FindNext();
    WorkerBaseCom& waiter_;
    RestaurantMainCom& restaurant_;
    std::vector<Ref<TipsCom>> tips_;
    Ref<TipsCom> next_;
};
