#pragma once
// The card of an order: the seafood that it asks for, the progress of its delivery, its reward and its buttons. The order panel has two
// cards: one shows the order that the player chose, the other the order that begins automatically.
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/BaseItemAdapter.h"
#include "ui/pieces/ADBtnCom.h"

class EventArgs;
class OrderManagerBase;
struct OrderInfo;

// A seafood of an order, and how many boxes of it the order needs.
class WarehouseCasesItemCom : public PanelView {
    REFLECTED
public:
    void UpdateUI(const std::string& picture, int num);
    void ChangeCompelete(bool isComplete);

private:
    Part<Text> Num{this, "Num"};
    Part<Image> Icon{this, "Icon"};
    Part<GameObject> Compelete{this, "Compelete"};
};

// The progress of a delivery, for one seafood of the order.
class OrderSliderCom : public PanelView {
    REFLECTED
public:
    void Init(int maxValue, const std::string& icon);
    void SetCurrentValue(int value);

private:
    Part<Bar> bar_{this, "Track"};
    Part<Text> ProcessNum{this, "ProcessNum"};
    Part<Image> TypeIcon{this, "TypeIcon"};
    int max_ = 0;
};

class OrderItemCom : public PanelView {
    REFLECTED
public:
    Part<GameObject> TargetDetails{this, "Targets"};
    Part<GameObject> TargetRow{this, "Targets/Row/Case"};
    Part<GameObject> DeliveryDetails{this, "Delivery"};
    Part<GameObject> Bars{this, "Delivery/Bars"};
    Part<GameObject> BarRow{this, "Delivery/Bars/Bar"};
    Part<GameObject> AutoProgress{this, "AutoProgress"};
    Part<GameObject> StarRoot{this, "Value/Star"};
    Part<GameObject> Value{this, "Value"};
    Part<Button> AcceptBtn{this, "AcceptBtn"};
    Part<Button> CancelBtn{this, "Delivery/CancelBtn"};
    Part<Text> AcceptTxt{this, "AcceptBtn/Title"};
    Part<Text> CoinsTxt{this, "Value/Coins"};
    Part<Text> StarsTxt{this, "Value/Star/Num"};
    Part<Image> ValueIcon{this, "Value/Icon"};
    Part<Image> AutoFill{this, "AutoProgress/Fill"};
    Part<ADBtnCom> ChestBtn{this, "ChestBtn"};
    Part<ADBtnCom> DoubleBtn{this, "Delivery/DoubleBtn"};
};

class OrderItem : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject, bool isAuto, OrderManagerBase& orderManager);
    void Select(int index);  // shows the order at this index, but only while customers offer orders
    void UpdateView();
    void OnAutoOrderStateChange();
    void Dispose() override;
    int CurrentSelectedInfo() const { return _currentSelectedInfo; }
    float Height() const { return height_; }  // height of the card in the current state
    Button& Accept() const { return *m_panel->AcceptBtn; }

private:
    OrderInfo* Shown() const;  // null if the desk has no orders
    void ShowOrder(int index);
    void ShowTargets(OrderInfo& order);
    void ShowValue(OrderInfo& order);
    void ShowBars();
    void ShowAutoProgress();
    void OnTruckAddCase();
    void OnClickAccept();
    void GiveUp();
    void Forget();  // resets the selection after the order has ended
    Ref<OrderItemCom> m_panel;
    Ref<OrderManagerBase> _orderManager;
    std::vector<Ref<WarehouseCasesItemCom>> targetItems;
    std::vector<Ref<OrderSliderCom>> orderSliders;
    int _currentSelectedInfo = 0;
    float height_ = 0;
    bool _isAutoItem = false;
};
