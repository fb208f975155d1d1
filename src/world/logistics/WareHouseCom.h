#pragma once
// A world's warehouse. It stores finished crates from the end belts, with a heap for each product; its porters bring them to the order
// truck. Products, order desk and porters are those of a chapter; derived classes can change them.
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
    void Init();  // only the first call has an effect
    void OnClick() override;

    void TryAddCaseToTruck();
    GameObject* GetTruckTrans() const { return truckPos_.Get(); }  // where porters unload
    TruckCom* truck() const { return truck_.Get(); }
    WareHouseHeapCom* Heap(SeafoodType type, ProcessType stage = ProcessType::Raw) const;
    Vector3 GetClosetPos(Vector3 to) const;  // where porters and forklifts stop to take goods at `to`
    bool IsAllWorkerIdle() const;            // no porter is on a trip to the truck
    const std::vector<Ref<WareHouseWorkerCom>>& WorkerList() const { return workers_; }

    // ---- for the helicopter, which buys a part of the stock
    float GetCurrentCasesPercent() const;  // crates in stock; 1 means 50 crates for each unlocked wharf
    BigInteger GetCurrentHelicopterReward() const;
    std::vector<CrateClaim> GetAllCaseByPerCent(float share, SeafoodType seafood);  // claims this share of a heap, one claim for each crate

    void Update() override;

protected:
    struct Product {
        SeafoodType seafood;
        ProcessType stage;  // Raw means the highest step that the seafood's line reaches
    };
    virtual OrderManager& Desk() const;
    virtual WarehouseModel* FindModel() const;
    virtual std::vector<Product> Products() const;  // a heap for each, in the order of the scene
    virtual int PorterCount() const;
    virtual BigInteger PriceWithoutSpace(const BigInteger& price) const;  // price of a box for which there is no space

private:
    void BuildHeaps();
    void UpdateWarehouseWorker();
    void OnWareHouseCaseAdd(const EventArgs& args);
    void OnOrderStateChange(EOrderState state);
    void Deliver(const CarryTrip::Delivery& goods);
    // Adds crates to a heap and sells those without space. If `pile` is given, the stored crates hop from it to the heap, and the sold ones
    // stay in it. Returns false if the heap was already full.
    bool Store(WareHouseHeapCom& heap, SeafoodType seafood, const BigInteger& price, int count, CasesCom* pile = nullptr);
    void Sell(SeafoodType seafood, const BigInteger& price, int count);
    WareHouseWorkerCom* GetEmptyWorker() const;
    int CountInTransit() const;  // boxes of the porters' current trips to the truck, picked up or not
    static constexpr float SaveGap = 5;

    Ref<WarehouseModel> model_;
    std::map<size_t, WareHouseHeapCom*> heaps_;  // by the product's index in the saved data
    std::vector<Ref<WareHouseWorkerCom>> workers_;
    Ref<TruckCom> truck_;
    Ref<GameObject> truckPos_;
    float time_ = 0;
    bool isInit_ = false, workerCanWork_ = false;
};
