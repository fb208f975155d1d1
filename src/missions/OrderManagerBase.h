#pragma once
// An order desk, as its panel sees it: customers offer orders, one of them is delivered at a time, pays, and then the desk rests.
#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "engine/time/Callback.h"

class ManagerModel;
class ManagerMusterModel;
struct IWarehouseContent;
struct OrderInfo;

class OrderManagerBase : public Tracked {
public:
    Signal<EOrderState>& OnOrderStateChanged() { return stateChanged_; }
    Signal<bool>& OnAutoOrderStateChanged() { return autoChanged_; }

    virtual EOrderState GetOrderState() = 0;
    virtual void SetOrderState(EOrderState state) = 0;  // and tells everybody
    virtual void ResetOrders() = 0;                     // the order is done with, paid or not: the desk rests
    virtual int GetCdLeftTime() = 0;                    // seconds of it that are left

    // ---- orders
    virtual std::vector<OrderInfo>& GetOrderInfoList() = 0;
    virtual void RefreshOrderList() = 0;                // other customers
    virtual int CurrentOrder() = 0;                     // its place in the list; -1 for none
    virtual void SetCurrentOrder(int index) = 0;
    virtual OrderInfo* GetCurrentInfo() = 0;            // none while nothing is on offer

    // ---- what they pay
    virtual void ReceiveReward() = 0;
    virtual BigInteger GetCashValuedIncome(const std::string& reward, int plus) = 0;
    virtual int GetStarValued() = 0;                    // times the order's stars
    virtual std::string GetOrderValueIcon() = 0;

    // ---- orders that begin by themselves
    virtual bool AutoOrderState() = 0;
    virtual void SetAutoOrderState(bool on) = 0;
    virtual float GetAutoOrderProcessor() = 0;          // how near the next one is, 0 to 1
    virtual ManagerModel* GetAutoOrderManager() = 0;
    virtual int AutoOrderRequiredManagerLv() { return 1; }
    virtual int AutoSelectedInfoIndex() { return 0; }
    bool CanChangeAutoOrder();

    // ---- its panel
    virtual std::vector<ManagerMusterModel> GetManagers() = 0;  // groups, none of them empty
    virtual bool ShowAliceADButton() { return false; }
    virtual bool ShowMarketOrder() { return false; }
    virtual IWarehouseContent* GetWarehouseContent() { return nullptr; }  // none: the panel doesn't show it

private:
    Signal<EOrderState> stateChanged_;
    Signal<bool> autoChanged_;
};
