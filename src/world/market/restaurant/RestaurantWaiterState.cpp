#include "world/market/restaurant/RestaurantWaiterState.h"

#include "core/EvtDispatcher.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "world/logistics/ManagerPeopleCom.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/market/restaurant/ChairCom.h"
#include "world/market/restaurant/RestaurantMainCom.h"

void RestaurantWaiterState::Enter() {
    for (TipsCom* tips : restaurant_.GetAllTips()) tips_.push_back(tips);
    EvtDispatcher::AddListener(Events::OnAddTips, {this, &RestaurantWaiterState::OnAddTips});
    Work();
}
// [tip]
void RestaurantWaiterState::OnAddTips(const EventArgs& args) { tips_.push_back(args.Get<TipsCom*>(0)); }

// Skips tips that are gone: the player may have taken them.
bool RestaurantWaiterState::FindNext() {
    std::erase_if(tips_, [](const Ref<TipsCom>& tips) { return !tips; });
    if (tips_.empty()) return false;
    next_ = tips_.front();
    tips_.erase(tips_.begin());
    return true;
}

Routine RestaurantWaiterState::Work() {
    float facing = waiter_.Object()->LocalAngles().y;
    auto* character = Need<ManagerPeopleCom>(waiter_.Object());
    for (;;) {
        character->SetMovingState(false);  // false lets the waiter walk to and fro until a tip appears
        co_await Until([this] { return FindNext(); });
        character->SetMovingState(true);
        waiter_.WalkTo(next_->PositionBeside());
        co_await Until([this] { return !next_ || waiter_.IsStopped(); });
        if (next_) {
            Vector3 tips = next_->Object()->Position();
            tips.y = waiter_.Object()->Position().y;
            Tweens::LookAt(waiter_.Object(), tips, 0.2f);
            Routine pose = waiter_.TriggerAnim("Worker_Tips_Animation", 1, true);
            co_await Until([this, &pose] { return !next_ || !pose.IsRunning(); });
        }
        if (next_) next_->Collect();
        co_await waiter_.Walk(waiter_.defaultPos());
        co_await waiter_.Turn(facing, 0.3f);
    }
}
