#pragma once
// The panel of an order desk. It has three customers with their orders, the order that is being delivered, the pause until the next
// customers come, automatic orders, and the managers of the desk.
#include "core/Kinds.h"
#include "engine/time/Routine.h"
#include "framework/ui/UIObject.h"

class ManagerMuster;
class OrderItem;
class OrderManagerBase;
class OrderPanelCom;

class OrderPanel : public CFramework::UIObject {
public:
    static OrderPanel* OpenPanel(OrderManagerBase& orderManager);
    static void ShowSample();
    OrderPanel();
    ~OrderPanel() override;
    OrderItem& GetNormalOrderItem() const { return *NormalOrderItem; }
    void Init() override;
    void Close() override;

private:
    void Initialize(OrderManagerBase& orderManager);
    void OnMoneyChanged();
    void OnOrderStateChange(EOrderState state);
    void ShowState(EOrderState state);
    void ShowTitle(EOrderState state);
    void Fit();
    // ---- customers
    void ShowCustomers();
    void Choose(int index);
    void Step(int by);
    // ---- automatic orders
    void ShowAuto(bool atOnce);
    void OnClickAuto();
    std::string AutoDesc() const;
    std::string AutoTip() const;
    bool TakesFirst() const;  // whether automatic orders take the first customer's order instead of the last
    void ShowAutoText();
    void ShowManagers();
    // ---- the pause
    void ShowSkipButtons();
    Routine CountDown();
    void SkipForGems();
    void SkipByVideo();
    void ShowMarket();
    Ref<OrderPanelCom> m_panel;
    Ref<OrderManagerBase> _orderManager;
    std::unique_ptr<OrderItem> NormalOrderItem, AutoOrderItem;
    std::vector<Ref<GameObject>> customersItems;
    Routine updateTimer;
    int SkipCDCost = 0;
    bool isOpenLockAutoTxt = false, showsManagers_ = false;
};
