#pragma once
// An order desk, as the order panel uses it. Customers offer orders, the player accepts one, it is delivered and paid, and then there is a
// pause until the next customers come.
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
    virtual void SetOrderState(EOrderState state) = 0;  // also notifies OnOrderStateChanged()
    virtual void ResetOrders() = 0;                     // ends the order without paying its reward, and begins the pause
    virtual int GetCdLeftTime() = 0;                    // seconds until the pause between orders ends

    // ---- orders
    virtual std::vector<OrderInfo>& GetOrderInfoList() = 0;
    virtual void RefreshOrderList() = 0;  // brings new customers
    virtual int CurrentOrder() = 0;       // index in GetOrderInfoList(); may be -1
    virtual void SetCurrentOrder(int index) = 0;
    virtual OrderInfo* GetCurrentInfo() = 0;  // null if there are no orders
    OrderInfo* OrderInDelivery() { return GetOrderState() == EOrderState::Delivery ? GetCurrentInfo() : nullptr; }

    // ---- payment
    virtual void ReceiveReward() = 0;
    virtual BigInteger GetCashValuedIncome(const std::string& reward, int plus) = 0;
    virtual int GetStarValued() = 0;  // factor for the order's stars
    virtual std::string GetOrderValueIcon() = 0;

    // ---- automatic orders
    virtual bool AutoOrderState() = 0;
    virtual void SetAutoOrderState(bool on) = 0;
    virtual float GetAutoOrderProcessor() = 0;  // progress until the next order begins automatically, 0 to 1
    virtual ManagerModel* GetAutoOrderManager() = 0;
    virtual int AutoOrderRequiredManagerLv() { return 1; }
    virtual int AutoSelectedInfoIndex() { return 0; }
    bool CanChangeAutoOrder();

    // ---- panel
    virtual std::vector<ManagerMusterModel> GetManagers() = 0;  // groups of managers; a group is never empty
    virtual bool ShowAliceADButton() { return false; }
    virtual bool ShowMarketOrder() { return false; }
    virtual IWarehouseContent* GetWarehouseContent() { return nullptr; }  // null: the panel doesn't show the stock

private:
    Signal<EOrderState> stateChanged_;
    Signal<bool> autoChanged_;
};
