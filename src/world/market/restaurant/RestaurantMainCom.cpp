#include "world/market/restaurant/RestaurantMainCom.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/logistics/ManagerPeopleCom.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/market/ResidentCom.h"
#include "world/market/restaurant/BenchCom.h"
#include "world/market/restaurant/ChairCom.h"
#include "world/market/restaurant/RestaurantLoungeCom.h"
#include "world/market/restaurant/RestaurantWaiterState.h"
#include "world/market/restaurant/SushiBeltCom.h"

FIELDS_OF(RestaurantMainCom, Component)

// Rows of seats. `bench` is the number of the bench that brings the row; the first row is there from the start.
static constexpr struct {
    const char* seats;
    const char* tubs;  // flowers that are shown until the seats appear
    int bench;
} Rows[] = {{"Lv1", nullptr, 0}, {"Lv2", "Tubs2", 3}, {"Lv3", "Tubs3", 4}};

// ---------------------------------------------------------------- set-up
void RestaurantMainCom::Initial(RestaurantModel& model, GridLayoutGroup3DCom& boxHeap) {
    if (model_) return;
    model_ = &model;
    Belt().Init();
    for (GameObject* bench : Need<GameObject>(Object(), "Benches")->Children()) benches_.push_back(Need<BenchCom>(bench));
    chairs_ = Object()->GetAllInChildren<ChairCom>(true);
    for (ChairCom* chair : chairs_) chair->Init(Belt());
    GetRestaurantLounge().Initial(model, boxHeap);
    UpdateRestaurant();
    auto on = [](Events event, EvtDispatcher::Handler handler) { EvtDispatcher::AddListener(event, std::move(handler)); };
    on(Events::OnResidentArriveMarket, {this, &RestaurantMainCom::OnResidentArriveMarket});
    on(Events::OnRestaurantBenchUnlock, {this, &RestaurantMainCom::UpdateRestaurant});
    // Add this listener before Init() adds the waiter's own. The newest listener runs first, so the waiter is set up before UpdateWaiter().
    on(Events::OnUnlockManager, {this, &RestaurantMainCom::UpdateWaiter});
    on(Events::OnManagerLvChange, {this, &RestaurantMainCom::UpdateWaiter});
    auto* waiter = Need<ManagerPeopleCom>(Waiter().Object());
    waiter->SetCanMove(true);
    waiter->Init(DataStatic::player()->GetManagerAt(eManagerType::RestaurantWaiter, 0));
    UpdateWaiter();
}

// Shows the benches that are built, the next one to buy, and the seats for them.
void RestaurantMainCom::UpdateRestaurant() {
    model_->CheckUnlock();
    int built = model_->Lv();
    for (const auto& row : Rows) {
        Need<GameObject>(Object(), row.seats)->SetActive(built >= row.bench);
        if (row.tubs) Need<GameObject>(Object(), row.tubs)->SetActive(built < row.bench);
    }
    for (size_t i = 0; i < benches_.size(); ++i) {
        CookingBenchModel* bench = model_->GetBenchModel(int(i) + 1);
        benches_[i]->Object()->SetActive(bench && int(i) <= built);
        if (bench && int(i) <= built) benches_[i]->Initial(*bench, *this);
    }
}

// With the right skill, the waiter collects tips automatically.
void RestaurantMainCom::UpdateWaiter() {
    const ManagerModel* manager = DataStatic::player()->GetManagerAt(eManagerType::RestaurantWaiter, 0);
    if (!manager || !manager->IsUnlocked() || !DataStatic::player()->GetRestaurantAuto()) return;
    if (dynamic_cast<RestaurantWaiterState*>(Waiter().GetCurrentState())) return;
    Waiter().ChangeState(std::make_shared<RestaurantWaiterState>(Waiter(), *this));
}

// ---------------------------------------------------------------- guests and workers
SushiBeltCom& RestaurantMainCom::Belt() const { return *Need<SushiBeltCom>(Object(), "Belt"); }
WorkerBaseCom& RestaurantMainCom::Waiter() const { return *Need<WorkerBaseCom>(Object(), "Waiter"); }
RestaurantLoungeCom& RestaurantMainCom::GetRestaurantLounge() const { return *Need<RestaurantLoungeCom>(Object(), "RestaurantLounge"); }

BenchCom* RestaurantMainCom::GetBenchById(int id) const {
    auto found = std::find_if(benches_.begin(), benches_.end(), [id](const BenchCom* bench) { return bench->Id() == id; });
    return found == benches_.end() ? nullptr : *found;
}
WorkerBaseCom* RestaurantMainCom::GetManagerPeopleCom(eManagerType type, int positionId) const {
    BenchCom* bench = type == eManagerType::RestaurantChef ? GetBenchById(positionId) : nullptr;
    return bench && bench->Model().IsHandlerUnlock() ? bench->Cook() : nullptr;
}

int RestaurantMainCom::Customer() const {
    return int(std::count_if(chairs_.begin(), chairs_.end(), [](const ChairCom* chair) { return chair->isSeated(); }));
}
ChairCom* RestaurantMainCom::GetEmptyChair() const {
    ChairCom* withTips = nullptr;
    for (ChairCom* chair : chairs_) {
        if (!chair->IsActiveAndEnabled() || chair->isWorkerFull()) continue;
        if (!chair->isFull()) return chair;
        if (!withTips) withTips = chair;
    }
    return withTips;
}
std::vector<TipsCom*> RestaurantMainCom::GetAllTips() const {
    std::vector<TipsCom*> all;
    for (const ChairCom* chair : chairs_)
        if (chair->Tips() && !chair->isWorkerFull()) all.push_back(chair->Tips());
    return all;
}
GameObject* RestaurantMainCom::GetTips() const {
    auto found = std::find_if(chairs_.begin(), chairs_.end(), [](const ChairCom* chair) { return chair->Tips(); });
    return found == chairs_.end() ? nullptr : (*found)->Tips()->Object();
}

// [resident]
void RestaurantMainCom::OnResidentArriveMarket(const EventArgs& args) {
    auto* guest = args.Get<ResidentCom*>(0);
    if (!guest || guest->Goal() != HouseType::Restaurant) return;
    if (ChairCom* chair = guest->CanInside() ? GetEmptyChair() : nullptr) chair->GetWorker(*guest);
    else guest->GoHome();
}
