#include "world/market/restaurant/RestaurantCookState.h"

#include "core/EvtDispatcher.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/ITutorials.h"
#include "ui/management/ManagerRoastPanel.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/market/restaurant/BenchCom.h"
#include "world/market/restaurant/RestaurantMainCom.h"

static bool HasChef() {
    const auto& chefs = Player().GetManagersByType(eManagerType::RestaurantChef);
    return std::any_of(chefs.begin(), chefs.end(), [](const ManagerModel* chef) { return chef->IsUnlocked(); });
}
CookingBenchModel& RestaurantCookState::Bench() const { return bench_.Model(); }
bool RestaurantCookState::MayCook() const { return isShown_ || Service<ITutorials>().HasFinishResantTutorial(); }

void RestaurantCookState::Enter() {
    mayComplain_ = bench_.Id() == 1 && !HasChef();
    EvtDispatcher::AddListener(Events::OnBenchFishArrive, {this, &RestaurantCookState::OnBenchFishArrive});
    EvtDispatcher::AddListener(Events::OnTutorialRestaurantCookStart, {this, &RestaurantCookState::OnTutorialRestaurantCookStart});
    EvtDispatcher::AddListener(Events::OnManagerLvChange, {this, &RestaurantCookState::OnManagerLvChange});
    Work();
}
void RestaurantCookState::Exit() { StopSpeaking(); }

Routine RestaurantCookState::Work() {
    for (;;) {
        bench_.CheckFish();
        // The restaurant's tutorial first shows how the fish arrives. Only then may the cook cut it.
        if (Bench().CanCreatSushi() || Bench().CanGetFish()) co_await Until([this] { return MayCook(); });
        if (Bench().CanCreatSushi()) {
            co_await CutDish();
        } else if (Bench().CanGetFish()) {
            co_await TakeFish();
        } else {
            EvtDispatcher::Trigger(Events::OnBenchNeedFish, {&Bench()});
            complaint_ = Complain();
            co_await Until([this] { return Bench().CanGetFish(); });
            complaint_.Stop();
        }
    }
}

// [bench id, seafood]
void RestaurantCookState::OnBenchFishArrive(const EventArgs& args) {
    if (args.Get<int>(0) != bench_.Id()) return;
    Bench().AddBenchFish(args.Get<SeafoodType>(1));
    bench_.CheckFish();
}

// The cook turns to the tub, and back with the fish in front of them.
Routine RestaurantCookState::TakeFish() {
    constexpr float TurnTime = 0.3f;
    float facing = cook_.Object()->LocalAngles().y;
    co_await cook_.Turn(facing + 180, TurnTime);
    Bench().AddCuttingSushi();
    bench_.CheckFish();
    bench_.BringFish(TurnTime);
    co_await cook_.Turn(facing, TurnTime);
}

Routine RestaurantCookState::CutDish() {
    constexpr float KnifePart = 0.7f, RingEnds = 0.1f, MinRing = 0.05f;
    co_await Until([this] { return bench_.Restaurant().Customer() > 0; });
    StopSpeaking();
    float time = Bench().GetCurrentProcessTime();
    time_.target = cook_.Object();
    time_.offset = {0, 2.2f, 0};
    time_.Scale = 0.5f;
    time_.time = std::max(time - RingEnds, MinRing);
    EvtDispatcher::Trigger(Events::OnMarketAddTimeBubble, {&time_});
    bench_.TakeKnife(true);
    cook_.ShowWork("cut", "prop_knife", time * KnifePart);
    bench_.ShowSmoke(true);
    co_await Seconds(time * KnifePart);
    cook_.StopWork();
    bench_.TakeKnife(false);
    bench_.SliceFish();
    co_await Seconds(time * (1 - KnifePart));
    bench_.ShowSmoke(false);
    co_await Until([this] { return !bench_.IsDishWaiting(); });  // on a full belt, the previous dish may still wait
    bench_.AddSushiToBelt();
    if (!Service<ITutorials>().HasFinishResantTutorial()) EvtDispatcher::Trigger(Events::OnTutorialRestaurantAddSushi);
}

// ---------------------------------------------------------------- complaints of the first cook
Routine RestaurantCookState::Complain() {
    constexpr int Patience = 20;
    while (mayComplain_) {
        co_await Seconds(1);
        if (speaks_ || !MayCook() || ++waited_ < Patience) continue;
        waited_ = 0;
        SeafoodType any;
        bool isSeaEmpty = Player().IsAllWharfFishLack();
        if (isSeaEmpty || !Player().GetRestaurantModel()->GetRandomSeafood(any)) Speak(isSeaEmpty);
    }
}

void RestaurantCookState::Speak(bool isSeaEmpty) {
    speaks_ = true;
    words_.Id = cook_.Object()->InstanceId();
    words_.target = cook_.Object();
    words_.offset = {0, 2.4f, 0};
    words_.Scale = 0.7f;
    words_.IsFirst = true;
    words_.onTap = {this, [this, isSeaEmpty] { ManagerRoastPanel::OpenWharf(ManagerRoastPanel::RoastType::RestaurantStock, isSeaEmpty, cook_.Portrait()); }};
    EvtDispatcher::Trigger(Events::OnAddDialogBubble, {&words_});
}
void RestaurantCookState::StopSpeaking() {
    if (std::exchange(speaks_, false)) EvtDispatcher::Trigger(Events::OnDestroyBubble, {words_.Id});
}
void RestaurantCookState::OnManagerLvChange() {
    if (!speaks_ || !HasChef()) return;
    mayComplain_ = false;  // for good, because a chef is hired now
    StopSpeaking();
}
