#pragma once
// The restaurant's porters. One brings the boxes from outside into the warehouse, the others carry fish from there to the benches.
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
    WorkerBaseCom* GetTransWorker(int benchId) const;  // the porter who is bringing fish to this bench, or null
    void OnEnable() override;
    Vector3 WarehousePosition() const;                   // below the warehouse's ice, which hides crates there
    Vector3 LaneOut() const;                             // lane along the tubs, for porters with a crate
    Vector3 LaneHome() const;                            // lane along the wall, for porters without a crate
    bool IsLaneFree(const WorkerBaseCom& porter) const;  // no other porter is passing this one or about to
    void LineUp(WorkerBaseCom& porter);                  // gives the porter the last position in the queue at the warehouse
    void StepOut(WorkerBaseCom& porter);                 // call it when the porter leaves the queue: the others move up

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
    std::vector<WorkerBaseCom*> line_;                    // porters in the queue at the warehouse, the first one first
    std::vector<Vector3> queuePositions_;                 // positions in the queue at the warehouse, the first one first
    std::vector<Ref<GameObject>> load_;                   // boxes that the porter brings from outside
    std::vector<Ref<CookingBenchModel>> waitingBenches_;  // benches that wait for a porter, in the order of their calls
};
