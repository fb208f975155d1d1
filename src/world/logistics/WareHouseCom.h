#pragma once
// A chapter's warehouse. Finished crates from the end belts pile up here, a heap for each seafood; its porters bring them to the order
// truck.
#include <map>

#include "core/Kinds.h"
#include "engine/physics/Collider.h"
#include "world/logistics/CarryTrip.h"

class EventArgs;
class TruckCom;
class WareHouseHeapCom;
class WareHouseWorkerCom;
class WarehouseModel;
enum class EOrderState;

class WareHouseCom : public Component, public IWorldTap {
    LISTED
public:
    void Init();  // once, after the rooms
    void OnWorldTap(Vector3) override;

    void TryAddCaseToTruck();
    GameObject* GetTruckTrans() const { return truckPos_.Get(); }  // where porters unload
    TruckCom* truck() const { return truck_.Get(); }
    WareHouseHeapCom* Heap(SeafoodType type) const;
    Vector3 GetClosetPos(Vector3 to) const;  // before which heap goods are taken up
    const std::vector<Ref<WareHouseWorkerCom>>& WorkerList() const { return workers_; }

    // ---- for the helicopter, which buys a part of the stock
    float GetCurrentCasesPercent() const;  // of what the wharves are reckoned to fill
    BigInteger GetCurrentHelicopterReward() const;
    std::vector<CrateClaim> GetAllCaseByPerCent(float share, SeafoodType seafood);  // one for each crate

    void Update() override;

private:
    void BuildHeaps();
    void UpdateWarehouseWorker();
    void OnWareHouseCaseAdd(const EventArgs& args);
    void OnOrderStateChange(EOrderState state);
    void Deliver(const CarryTrip::Delivery& goods);
    void Sell(SeafoodType seafood, const BigInteger& price, int count);
    WareHouseWorkerCom* GetEmptyWorker() const;
    int OnTheWay() const;  // boxes that porters bring to the truck now
    static constexpr float SaveGap = 5;

    Ref<WarehouseModel> model_;
    std::map<SeafoodType, WareHouseHeapCom*> heaps_;
    std::vector<Ref<WareHouseWorkerCom>> workers_;
    Ref<TruckCom> truck_;
    Ref<GameObject> truckPos_;
    float time_ = 0;
    bool isInit_ = false, workerCanWork_ = false;
};
