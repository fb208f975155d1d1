#pragma once
// A world's warehouse. Finished crates from the end belts pile up here, a heap for each product; its porters bring them to the order
// truck. Products, desk and porters are a chapter's unless a derived class says otherwise.
#include <map>

#include "core/Kinds.h"
#include "engine/physics/Collider.h"
#include "world/logistics/CarryTrip.h"

class EventArgs;
class OrderManager;
class TruckCom;
class WareHouseHeapCom;
class WareHouseWorkerCom;
class WarehouseModel;
enum class EOrderState;

class WareHouseCom : public Component, public IOnClick {
    REFLECTED
public:
    void Init();  // once, after the rooms
    void OnClick() override;

    void TryAddCaseToTruck();
    GameObject* GetTruckTrans() const { return truckPos_.Get(); }  // where porters unload
    TruckCom* truck() const { return truck_.Get(); }
    WareHouseHeapCom* Heap(SeafoodType type, ProcessType stage = ProcessType::Raw) const;
    Vector3 GetClosetPos(Vector3 to) const;  // before which heap goods are taken up
    bool IsAllWorkerIdle() const;            // nobody brings anything to the truck
    const std::vector<Ref<WareHouseWorkerCom>>& WorkerList() const { return workers_; }

    // ---- for the helicopter, which buys a part of the stock
    float GetCurrentCasesPercent() const;  // of what the wharves are reckoned to fill
    BigInteger GetCurrentHelicopterReward() const;
    std::vector<CrateClaim> GetAllCaseByPerCent(float share, SeafoodType seafood);  // one for each crate

    void Update() override;

protected:
    struct Product {
        SeafoodType seafood;
        ProcessType stage;  // raw: the highest that its line reaches
    };
    virtual OrderManager& Desk() const;
    virtual WarehouseModel* FindModel() const;
    virtual std::vector<Product> Products() const;  // a heap for each, in the order of the scene
    virtual int PorterCount() const;
    virtual BigInteger PriceOfRest(const BigInteger& price) const;  // of a box that finds no room

private:
    void BuildHeaps();
    void UpdateWarehouseWorker();
    void OnWareHouseCaseAdd(const EventArgs& args);
    void OnOrderStateChange(EOrderState state);
    void Deliver(const CarryTrip::Delivery& goods);
    // They hop there from this pile, if there is one, and it keeps the others. False: there was no room for any.
    bool Store(WareHouseHeapCom& heap, SeafoodType seafood, const BigInteger& price, int count, CasesCom* pile = nullptr);
    void Sell(SeafoodType seafood, const BigInteger& price, int count);
    WareHouseWorkerCom* GetEmptyWorker() const;
    int OnTheWay() const;  // boxes that porters bring to the truck now
    static constexpr float SaveGap = 5;

    Ref<WarehouseModel> model_;
    std::map<size_t, WareHouseHeapCom*> heaps_;  // by their place in what is stored
    std::vector<Ref<WareHouseWorkerCom>> workers_;
    Ref<TruckCom> truck_;
    Ref<GameObject> truckPos_;
    float time_ = 0;
    bool isInit_ = false, workerCanWork_ = false;
};
