#pragma once
// The order desk of the main game's chapters. Its state is saved with the chapter; what an order pays and the state after it are
// stored together, so that no order is ever paid twice. Another world's desk derives from it.
#include "framework/AppStatic.h"
#include "missions/OrderManagerBase.h"

class WarehouseModel;

class OrderManager : public OrderManagerBase {
public:
    static OrderManager& Ins();
    void Init();            // for the current chapter, once until it is left
    void ChangerChapter();  // it is left

    virtual GameType GetGameType() const { return GameType::Normal; }
    void OpenPanel();

    // For the next harbour, where a chest opens, and for an event's last day. What a video has paid for needn't be delivered.
    bool OwesBeforeLeaving();
    void PayBeforeLeaving();

    // Boxes were loaded: they count for the current order if it asks for them.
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
    virtual int OrdersDone();              // the first customers ask for little
    virtual void CountOrder();
    virtual BigInteger IncomePerMinute();  // what orders are reckoned by
    virtual std::vector<ManagerModel*> Staff();

private:
    WarehouseModel& Desk();
    void UpdateOrderMangerState(EOrderState state);  // stores it with what belongs to it
    void Notify();
    void Pay(bool isLeaving = false);
    void PayByItself();
    void StopTimers();
    void CountToOrder();
    void CountToRest();
    Ref<WarehouseModel> desk_;
    bool isInit_ = false;
};
