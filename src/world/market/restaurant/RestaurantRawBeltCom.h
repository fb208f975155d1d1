#pragma once
// The path of raw fish to the restaurant: trolleys on a rail above the factory, one for each wharf; the slide onto which they put their
// boxes; the heap at its end; and the carriage that fetches the boxes. All of it works only once the restaurant is built.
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
    static constexpr float PayPerCrate = 0.005f;  // share of a minute's income
    void OnRestaurantInit(RestaurantManagerCom& restaurant);  // call it when the scene is set up
    // Starts the trolleys; called automatically, except in the restaurant's tutorial, which calls it.
    void Init();
    void SetCarriageWork();  // like Init(), but for the carriage

    bool IsInit() const { return isInit_; }

    GridLayoutGroup3DCom& Heap() const;
    bool AddACaseToOutsideHeap(GameObject* box);  // false: no space, and the box is lost
    int GetOutsideRemainingCapcity() const;       // despite its name, the number of boxes on the heap
    bool IsOutsideHeapFull() const;
    bool IsOutsideHeapEmpty() const;
    GameObject* GetOutsideHeapHeadTrans() const;  // the first box on the heap, or null
    RestaurantCarriageCom& Carriage() const;
    const std::vector<Ref<RestaurantRawMachineCom>>& machines() const { return machines_; }

    // ---- for the trolleys
    const Spline& Rail() const { return *rail_; }
    Vector3 Landing() const;
    void Carry(GameObject* box);  // moves a box down the slide, onto the heap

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
