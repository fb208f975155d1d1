#pragma once
// A warehouse and its order desk: where customers' orders are made, and the state of the order cycle.
#include "data/records/ChapterInfo.h"
#include "engine/scene/Ref.h"
#include "engine/time/DateTime.h"

class WarehouseModel : public Tracked {
public:
    explicit WarehouseModel(WareHouseInfo& info) : info(info) {}

    // A count below 1 is drawn. Stores nothing.
    virtual OrderInfo GetNewOrderInfo(bool isBlue, int count);
    virtual float GetOrderCD();
    virtual void SetOrderState(EOrderState state);
    EOrderState GetOrderState() const { return info.OrderState; }
    virtual size_t IndexOf(SeafoodType seafood, ProcessType) const { return size_t(seafood); }  // in the list of what is stored
    std::vector<int> GetTruckCaseList() const;  // what is loaded for the current order, by the same places
    void ResetTruckCaseList();                  // nothing any more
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
