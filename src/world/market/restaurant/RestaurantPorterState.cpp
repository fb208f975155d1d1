#include "world/market/restaurant/RestaurantPorterState.h"

#include "core/EvtDispatcher.h"
#include "engine/tween/Hop.h"
#include "framework/Mgr.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/market/restaurant/BenchCom.h"
#include "world/market/restaurant/RestaurantLoungeCom.h"
#include "world/production/ResourcesManager.h"

int RestaurantPorterState::BenchId() const { return bench_.Id(); }

static constexpr float Lift = 0.25f;

// Porters walk along the tubs to the bench and along the wall back, so that they can pass each other.
Routine RestaurantPorterState::Work() {
    // ToTub, ToWarehouse and ToLane: degrees; ToLane turns away from the neighbour in the queue.
    constexpr float TurnTime = 0.15f, ToTub = 180, ToWarehouse = 0, ToLane = 170;
    const Vector3 tub = bench_.GetFoodSendPos(), out = lounge_.LaneOut(), home = lounge_.LaneHome();
    TakeCrate();
    co_await Seconds(Lift);
    co_await porter_.Turn(ToLane, TurnTime);
    co_await porter_.Walk(out);
    lounge_.StepOut(porter_);
    for (Vector3 place : {Vector3(out.x, out.y, tub.z), tub}) co_await porter_.Walk(place);
    co_await porter_.Turn(ToTub, TurnTime);
    porter_.PutGoOnBoard();
    isBringing_ = false;
    EvtDispatcher::Trigger(Events::OnBenchFishArrive, {bench_.Id(), fish_});
    co_await Seconds(Lift);
    while (!lounge_.IsLaneFree(porter_)) co_await Seconds(0.1f);
    for (Vector3 place : {Vector3(home.x, home.y, tub.z), home}) co_await porter_.Walk(place);
    lounge_.LineUp(porter_);
    for (Vector3 place(0); place != porter_.defaultPos();) {  // the porter's position in the queue may change while they walk
        co_await porter_.Walk(place = porter_.defaultPos());
        co_await porter_.Turn(ToWarehouse, TurnTime);
    }
    porter_.ChangeIdleState();  // destroys this state
}

// The crate hops out of the ice in front of the porter.
void RestaurantPorterState::TakeCrate() {
    GameObject* crate = Mgr::resourcesMgr()->GetPrefabTrans(fish_, ProcessType::Raw, false);
    if (!crate) return;
    porter_.AddGoToHand(crate, {0, 0, 0}, {0, 0, 0});
    Vector3 place = crate->Position();
    place.y = lounge_.WarehousePosition().y;
    Tweens::Hop(crate, {place, crate->Rotation()}, 0.2f, Lift);
}

void RestaurantPorterState::Exit() { porter_.RemoveGoByHand(); }
