#pragma once
// The menu's button that leads to an order desk. It tells from afar how the desk stands: customers wait (a badge), an order is on its way
// (a bar), it is there and pays (a check mark, and the ship bounces). Template: OrderButton; each world's main screen gives it its desk.
//
//     Need<OrderButtonCom>(m_go(), "Bottom/OrderBtn")->Use(OrderManager::Ins());
#include "framework/ui/PanelView.h"

class Bar;
class OrderManagerBase;

class OrderButtonCom : public PanelView {
    LISTED
public:
    void Use(OrderManagerBase& desk);
    void Awake() override;

private:
    void UpdateOrderState();
    void OnTruckAddCase();
    Ref<OrderManagerBase> desk_;
    Ref<GameObject> icon_, progress_, check_;
    Ref<Bar> bar_;
    bool isThere_ = false;  // the order has arrived
};
