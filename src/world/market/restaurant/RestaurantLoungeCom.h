#pragma once
// The restaurant's porters. One brings the boxes that lie outside into the store, the others carry fish from there to the benches.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class CookingBenchModel;
class EventArgs;
class GridLayoutGroup3DCom;
class RestaurantModel;
class WorkerBaseCom;

class RestaurantLoungeCom : public Component {
    LISTED
public:
    void Initial(RestaurantModel& model, GridLayoutGroup3DCom& boxHeap);
    WorkerBaseCom* GetTransWorker(int benchId) const;  // who is on his way there; none when nobody is
    void OnEnable() override;

private:
    Routine ServeBenches();
    Routine FetchBoxes();
    void OnBenchNeedFish(const EventArgs& args);
    bool TrySend(CookingBenchModel& bench);
    Ref<RestaurantModel> model_;
    Ref<GridLayoutGroup3DCom> boxHeap_;
    Ref<WorkerBaseCom> outside_;
    std::vector<Ref<WorkerBaseCom>> inside_;
    std::vector<Ref<CookingBenchModel>> hungry_;  // benches without fish, in the order in which they asked
};
