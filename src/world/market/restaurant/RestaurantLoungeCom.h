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
    REFLECTED
public:
    void Initial(RestaurantModel& model, GridLayoutGroup3DCom& boxHeap);
    WorkerBaseCom* GetTransWorker(int benchId) const;  // who is on his way there; none when nobody is
    void OnEnable() override;
    Vector3 WarehousePosition() const;                   // hidden by its ice
    Vector3 LaneOut() const;                             // between tubs and wall, for who carries
    Vector3 LaneHome() const;                            // and for who doesn't
    bool IsLaneFree(const WorkerBaseCom& porter) const;  // nobody is about to pass him
    void LineUp(WorkerBaseCom& porter);                  // behind those who wait for their turn
    void StepOut(WorkerBaseCom& porter);                 // on his way: the others step up

private:
    Routine ServeBenches();
    Routine FetchBoxes();
    Routine LoadHands();
    Routine EmptyHands();
    void OnBenchNeedFish(const EventArgs& args);
    bool TrySend(CookingBenchModel& bench);
    bool IsWarehouseFree(const WorkerBaseCom& porter) const;
    void StepUp();
    Routine StepTo(Ref<WorkerBaseCom> porter);
    Ref<RestaurantModel> model_;
    Ref<GridLayoutGroup3DCom> boxHeap_;
    Ref<WorkerBaseCom> outside_;
    std::vector<Ref<WorkerBaseCom>> inside_;
    std::vector<WorkerBaseCom*> line_;            // of them, who waits at the store
    std::vector<Vector3> queuePositions_;         // there, the first one's first
    std::vector<Ref<GameObject>> load_;           // what he brings from outside
    std::vector<Ref<CookingBenchModel>> hungry_;  // benches without fish, in the order in which they asked
};
