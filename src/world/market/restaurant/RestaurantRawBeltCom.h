#pragma once
// The way of raw fish to the restaurant: hoist trolleys on a rail over the piers, one for each wharf, the slide on which they put
// their boxes, the heap at its end, and the carriage that fetches them from there. All of it runs once there is a restaurant.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class GridLayoutGroup3DCom;
class RestaurantCarriageCom;
class RestaurantManagerCom;
class RestaurantRawMachineCom;
class Spline;

class RestaurantRawBeltCom : public Component {
    REFLECTED
public:
    static constexpr float PayPerCrate = 0.005f;  // of a minute's income
    void OnRestaurantInit(RestaurantManagerCom& restaurant);  // when the scene is set up
    void Init();                                             // begins to run; for the restaurant's tutorial, else by itself
    void SetCarriageWork();                                  // the same for the carriage

    bool IsInit() const { return isInit_; }

    GridLayoutGroup3DCom& Heap() const;
    bool AddACaseToOutsideHeap(GameObject* box);  // what finds no place is lost
    int GetOutsideRemainingCapcity() const;       // boxes that wait there
    bool IsOutsideHeapFull() const;
    bool IsOutsideHeapEmpty() const;
    GameObject* GetOutsideHeapHeadTrans() const;  // its first box
    RestaurantCarriageCom& Carriage() const;
    const std::vector<Ref<RestaurantRawMachineCom>>& machines() const { return machines_; }

    // ---- for the trolleys
    const Spline& Rail() const { return *rail_; }
    Vector3 Landing() const;
    void Carry(GameObject* box);  // down the slide, onto the heap

private:
    void TryInit();
    void MakeMachines();
    Routine Slide(Ref<GameObject> box);
    void Land(GameObject& box);
    Ref<RestaurantManagerCom> restaurant_;
    Ref<Spline> rail_, slide_;
    std::vector<Ref<RestaurantRawMachineCom>> machines_;
    bool isInit_ = false;
};
