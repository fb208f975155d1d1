#pragma once
// The inside of the restaurant: benches with their cooks, the dish belt, seats that grow with the benches, porters and the waiter.
#include "core/Kinds.h"
#include "engine/scene/Object.h"

class BenchCom;
class ChairCom;
class EventArgs;
class GridLayoutGroup3DCom;
class RestaurantLoungeCom;
class RestaurantModel;
class SushiBeltCom;
class TipsCom;
class WorkerBaseCom;

class RestaurantMainCom : public Component {
    REFLECTED
public:
    void Initial(RestaurantModel& model, GridLayoutGroup3DCom& boxHeap);  // once it is built

    SushiBeltCom& Belt() const;
    WorkerBaseCom& Waiter() const;
    RestaurantLoungeCom& GetRestaurantLounge() const;
    const std::vector<BenchCom*>& BenchComs() const { return benches_; }
    BenchCom* GetBenchById(int id) const;
    WorkerBaseCom* GetManagerPeopleCom(eManagerType type, int positionId) const;  // of a chef, if his bench is built; else none

    int Customer() const;             // guests who sit
    const std::vector<ChairCom*>& Chairs() const { return chairs_; }  // also those that come with a later bench
    ChairCom* GetEmptyChair() const;  // without a tip if there is one; none when all are taken
    std::vector<TipsCom*> GetAllTips() const;  // where nobody sits
    GameObject* GetTips() const;  // the first one, wherever it lies

private:
    void UpdateRestaurant();
    void UpdateWaiter();
    void OnResidentArriveMarket(const EventArgs& args);
    Ref<RestaurantModel> model_;
    std::vector<BenchCom*> benches_;
    std::vector<ChairCom*> chairs_;
};
