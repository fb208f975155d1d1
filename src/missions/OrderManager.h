#pragma once
// The order desk of the harbour's chapters. Its state is saved with the chapter. The reward and the state after it are saved together, so
// that an order can't be paid twice. The desk of the Christmas village derives from this class.
#include "framework/AppStatic.h"
#include "missions/OrderManagerBase.h"

class WarehouseModel;

class OrderManager : public OrderManagerBase {
public:
    static OrderManager& Ins();
    void Init();            // starts the current chapter's desk; does nothing if it has already started
    void ChangerChapter();  // call it when the player leaves the chapter

    virtual GameType GetGameType() const { return GameType::Normal; }
    void OpenPanel();

    // Whether the desk owes something when the player moves on to the next chapter, or when an event's days have ended. It owes the reward of
    // a finished order. It also owes the chest or the doubled reward of an undelivered order, because most players pay for these with a
    // video or a coupon. PayBeforeLeaving() adds an order's chest to OwedRewards, and the chest opens later.
    bool OwesBeforeLeaving();
    void PayBeforeLeaving();

    // Counts loaded boxes for the current order if it asks for this product.
    void AddDelivered(SeafoodType seafood, ProcessType stage, int count);

    EOrderState GetOrderState() override;
    void SetOrderState(EOrderState state) override;
    void ResetOrders() override;
    int GetCdLeftTime() override;

    std::vector<OrderInfo>& GetOrderInfoList() override;
    void RefreshOrderList() override;
    int CurrentOrder() override;
    void SetCurrentOrder(int index) override;
    OrderInfo* GetCurrentInfo() override;

    void ReceiveReward() override;
    BigInteger GetCashValuedIncome(const std::string& reward, int plus) override;
    int GetStarValued() override;
    std::string GetOrderValueIcon() override { return "Common/ic_money_blackborder"; }

    bool AutoOrderState() override;
    void SetAutoOrderState(bool on) override;
    float GetAutoOrderProcessor() override;
    ManagerModel* GetAutoOrderManager() override;

    std::vector<ManagerMusterModel> GetManagers() override;
    bool ShowAliceADButton() override;
    bool ShowMarketOrder() override { return true; }

protected:
    virtual WarehouseModel* FindDesk();
    virtual int OrdersDone();  // finished orders; below Const::GuidingOrderIndex, new orders are small
    virtual void CountOrder();
    virtual BigInteger IncomePerMinute();  // an order's coins are computed from it
    virtual std::vector<ManagerModel*> Staff();

private:
    WarehouseModel& Desk();
    void UpdateOrderMangerState(EOrderState state);  // like SetOrderState(), but doesn't notify listeners or pay the order
    void Notify();
    void Pay(bool isLeaving = false);
    void PayAutomatically();
    void StopTimers();
    void UpdateOrderTimer();
    void UpdatePauseTimer();
    Ref<WarehouseModel> desk_;
    bool isInit_ = false;
};
