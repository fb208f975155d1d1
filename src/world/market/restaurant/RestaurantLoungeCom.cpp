#include "world/market/restaurant/RestaurantLoungeCom.h"

#include "core/EvtDispatcher.h"
#include "core/components/GridLayoutGroup3DCom.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/tween/Hop.h"
#include "models/PlayerModel.h"
#include "models/interfaces/ITutorials.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/market/restaurant/BenchCom.h"
#include "world/market/restaurant/RestaurantMainCom.h"
#include "world/market/restaurant/RestaurantPorterState.h"
#include "world/market/restaurant/RestaurantPreBoxCom.h"

FIELDS_OF(RestaurantLoungeCom, Component)

void RestaurantLoungeCom::Initial(RestaurantModel& model, GridLayoutGroup3DCom& boxHeap) {
    model_ = &model;
    boxHeap_ = &boxHeap;
    outside_ = Need<WorkerBaseCom>(Object(), "Worker");
    outside_->Init(0);
    for (GameObject* porter : Need<GameObject>(Object(), "RestaurantInnerWorker")->Children()) {
        inside_.push_back(Need<WorkerBaseCom>(porter));
        inside_.back()->Init(0);
        line_.push_back(inside_.back().Get());
        queuePositions_.push_back(porter->Position());
    }
    EvtDispatcher::AddListener(Events::OnBenchNeedFish, {this, &RestaurantLoungeCom::OnBenchNeedFish});
    OnEnable();
}

void RestaurantLoungeCom::OnEnable() {
    if (!model_) return;
    ServeBenches();
    FetchBoxes();
}

// ---------------------------------------------------------------- to the benches
static RestaurantPorterState* TripOf(const WorkerBaseCom& porter) { return dynamic_cast<RestaurantPorterState*>(porter.GetCurrentState()); }

WorkerBaseCom* RestaurantLoungeCom::GetTransWorker(int benchId) const {
    for (const auto& porter : inside_)
        if (auto* trip = TripOf(*porter); trip && trip->IsBringing() && trip->BenchId() == benchId) return porter.Get();
    return nullptr;
}

Routine RestaurantLoungeCom::ServeBenches() {
    for (;;) {
        co_await Seconds(0.25f);
        for (const auto& bench : std::exchange(waitingBenches_, {}))
            if (bench && !bench->CanGetFish() && !TrySend(*bench)) waitingBenches_.push_back(bench);
    }
}

// [bench]
void RestaurantLoungeCom::OnBenchNeedFish(const EventArgs& args) {
    auto* bench = args.Get<CookingBenchModel*>(0);
    if (bench && !TrySend(*bench)) waitingBenches_.push_back(bench);
}

bool RestaurantLoungeCom::TrySend(CookingBenchModel& bench) {
    if (GetTransWorker(bench.Id())) return true;
    auto free = std::find_if(line_.begin(), line_.end(), [](const WorkerBaseCom* porter) { return !TripOf(*porter); });
    SeafoodType fish;
    auto* target = dynamic_cast<BenchCom*>(bench.GetCameraTargetFinder());
    if (free == line_.end() || !target || !IsWarehouseFree(**free) || !model_->GetRandomSeafood(fish)) return false;
    model_->RemoveSeafood(fish);
    (*free)->ChangeState(std::make_shared<RestaurantPorterState>(**free, fish, *target, *this));
    if (!Service<ITutorials>().HasFinishResantTutorial()) EvtDispatcher::Trigger(Events::OnTutorialRestaurantPorterStart);
    return true;
}

// Porters leave at the front of the queue and return to its end, so that they don't block each other.
void RestaurantLoungeCom::LineUp(WorkerBaseCom& porter) {
    line_.push_back(&porter);
    StepUp();
}
void RestaurantLoungeCom::StepOut(WorkerBaseCom& porter) {
    std::erase(line_, &porter);
    StepUp();
}
void RestaurantLoungeCom::StepUp() {
    for (size_t i = 0; i < line_.size(); ++i) {
        if (line_[i]->defaultPos() == queuePositions_[i]) continue;
        line_[i]->SetDefaultPos(queuePositions_[i]);
        if (!TripOf(*line_[i])) StepTo(line_[i]);
    }
}
Routine RestaurantLoungeCom::StepTo(Ref<WorkerBaseCom> porter) {
    constexpr float ToWarehouse = 0, TurnTime = 0.2f;
    co_await porter->Walk(porter->defaultPos());
    if (porter && !TripOf(*porter)) co_await porter->Turn(ToWarehouse, TurnTime);
}

// False while another porter with a crate is too close to this one.
bool RestaurantLoungeCom::IsWarehouseFree(const WorkerBaseCom& porter) const {
    constexpr float Room = 2.6f;
    return std::ranges::none_of(inside_, [&porter](const auto& other) {
        const RestaurantPorterState* trip = TripOf(*other);
        return other.Get() != &porter && trip && trip->IsBringing() && glm::distance(other->Object()->Position(), porter.Object()->Position()) < Room;
    });
}

// Looks for porters who are passing or about to. With a crate, porters walk towards -z; on their way home, towards +z.
bool RestaurantLoungeCom::IsLaneFree(const WorkerBaseCom& porter) const {
    constexpr float Coming = 3.2f, Gone = 1.3f;
    return std::ranges::none_of(inside_, [&porter](const auto& other) {
        const RestaurantPorterState* trip = TripOf(*other);
        if (other.Get() == &porter || !trip || (other->IsStopped() && !trip->IsBringing())) return false;
        float before = (other->Object()->Position().z - porter.Object()->Position().z) * (trip->IsBringing() ? 1.0f : -1.0f);
        return before > -Gone && before < Coming;
    });
}

// ---------------------------------------------------------------- from outside
// The porter takes all boxes in one trip. Their contents count as stored when the porter is back.
Routine RestaurantLoungeCom::FetchBoxes() {
    constexpr float TurnTime = 0.2f, ToHeap = 90;
    bool isFirst = !Service<ITutorials>().HasFinishResantTutorial();
    float facing = outside_->Object()->LocalAngles().y;
    for (;;) {
        co_await Until([this] { return !boxHeap_->IsEmpty(); });
        co_await outside_->Walk(Need<GameObject>(Object(), "BoxPoint")->Position());
        co_await outside_->Turn(ToHeap, TurnTime);
        co_await LoadHands();
        co_await outside_->Walk(outside_->defaultPos());
        co_await outside_->Turn(facing, TurnTime);
        co_await EmptyHands();
        if (std::exchange(isFirst, false)) model_->ClearWarehouse();  // in the tutorial, the first boxes come into an empty warehouse
        std::vector<RestaurantCasesInfo> brought;
        for (const auto& box : std::exchange(load_, {}))
            if (const auto* content = box ? box->Get<RestaurantPreBoxCom>() : nullptr) brought.push_back({content->type(), content->count()});
        model_->AddToWarehouse(brought);
        outside_->RemoveGoByHand();
    }
}

static constexpr float HopTime = 0.35f, HopGap = 0.1f;

Routine RestaurantLoungeCom::LoadHands() {
    constexpr Vector3 Up{0, 0.9f, 0};
    ChildList boxes = boxHeap_->Object()->Children();
    for (size_t i = boxes.size(); i-- > 0;) load_.push_back(boxes[i]);
    for (const auto& box : load_) {
        if (!box) continue;
        WorldPose lay = WorldPose::Of(*box);
        outside_->AddGoToHand(box.Get(), {0, 0, 0}, Up);
        Tweens::Hop(box.Get(), lay, 0.6f, HopTime);
        co_await Seconds(HopGap);
    }
    co_await Seconds(HopTime);
}

// Puts the boxes into the warehouse's ice, the top box first.
Routine RestaurantLoungeCom::EmptyHands() {
    for (size_t i = load_.size(); i-- > 0;) {
        if (!load_[i]) continue;
        GameObject* box = load_[i].Get();
        WorldPose hand = WorldPose::Of(*box);
        box->SetParent(Object());
        box->SetPosition(WarehousePosition());
        Tweens::Hop(box, hand, 0.2f, HopTime);
        co_await Seconds(HopGap);
    }
    co_await Seconds(HopTime);
}

// ---------------------------------------------------------------- positions
Vector3 RestaurantLoungeCom::WarehousePosition() const {
    constexpr float Below = 0.3f;
    return Need<GameObject>(Object(), "Store")->Position() - Vector3(0, Below, 0);
}
Vector3 RestaurantLoungeCom::LaneOut() const { return Need<GameObject>(Object(), "LaneOut")->Position(); }
Vector3 RestaurantLoungeCom::LaneHome() const { return Need<GameObject>(Object(), "LaneHome")->Position(); }
