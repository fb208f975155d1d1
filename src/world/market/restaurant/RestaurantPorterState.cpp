#include "world/market/restaurant/RestaurantPorterState.h"

#include "core/EvtDispatcher.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/market/restaurant/BenchCom.h"
#include "world/market/restaurant/RestaurantPreBoxCom.h"

int RestaurantPorterState::BenchId() const { return bench_.Id(); }

Routine RestaurantPorterState::Work() {
    float facing = porter_.Object()->LocalAngles().y;
    if (GameObject* box = RestaurantPreBoxCom::Make(fish_, 1)) porter_.AddGoToHand(box, {0, 0, 0}, {0, 0, 0});
    co_await porter_.Walk(bench_.GetFoodSendPos());
    porter_.RemoveGoByHand();
    isBringing_ = false;
    EvtDispatcher::Trigger(Events::OnBenchFishArrive, {bench_.Id(), fish_});
    co_await porter_.Walk(porter_.defaultPos());
    co_await porter_.Turn(facing, 0.3f);
    porter_.ChangeIdleState();  // this state ends here
}

void RestaurantPorterState::Exit() { porter_.RemoveGoByHand(); }
