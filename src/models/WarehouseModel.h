#pragma once
// A warehouse and its order desk: creates customers' orders and keeps the state of the order cycle.
#include "data/records/ChapterInfo.h"
#include "engine/scene/Ref.h"
#include "engine/time/DateTime.h"

class WarehouseModel : public Tracked {
public:
    explicit WarehouseModel(WareHouseInfo& info) : info(info) {}

    // Creates an order without saving it. A count below 1 is replaced by a random one.
    virtual OrderInfo GetNewOrderInfo(bool isBlue, int count);
    virtual float GetOrderCD();
    virtual void SetOrderState(EOrderState state);
    EOrderState GetOrderState() const { return info.OrderState; }
    virtual size_t IndexOf(SeafoodType seafood, ProcessType) const { return size_t(seafood); }  // index in the list of stored crates
    // Crates loaded for the current order, by the index that IndexOf() returns.
    std::vector<int> GetTruckCaseList() const;
    void ResetTruckCaseList();  // sets the loaded crates of all orders to 0
    int GetAllCasesCount() const;
    std::vector<int>& GetWarehouseCount() { return info.WareHouseCases; }
    int GetWarehouseCount(SeafoodType seafood, ProcessType stage) const;
    std::vector<int>& GetCasesOnTheWay() { return info.CasesOnTheWay; }
    virtual void SetWarehouseCasesInfo(std::vector<int> cases) { info.WareHouseCases = std::move(cases); }
    std::vector<OrderInfo>& GetOrderInfoList() { return info.OrderInfos; }
    void SetOrderInfoList(std::vector<OrderInfo> orders) { info.OrderInfos = std::move(orders); }
    int GetCurrentOrderInfo() const { return info.CurrentOrder; }
    void SetCurrentInfo(int index) { info.CurrentOrder = index; }
    bool GetAutoOrderState() const { return info.AutoOrder; }
    void SetAutoOrderState(bool value) { info.AutoOrder = value; }
    float GetAutoOrderTimeCounter() const { return info.AutoOrderTimeCounter; }
    void SetAutoOrderTimeCounter(float value) { info.AutoOrderTimeCounter = value; }
    int GetAutoOrderReceivingTime() const { return info.AutoOrderReceivingTime; }
    float GetOrderCDCounter() const { return info.OrderCDCounter; }
    void SetOrderCDCounter(float value) { info.OrderCDCounter = value; }
    void SetOrderCD(float value) { info.OrderCD = value; }
    void SetLastAcceptOrderTime();
    DateTime GetLastAcceptOrderTime() const;
    WareHouseInfo& GetInfo() { return info; }

protected:
    WareHouseInfo& info;
};
