#pragma once
// The menu's button that leads to an order desk. It tells from afar how the desk stands: customers wait (a badge), an order is on its way
// (a bar), it is there and pays (a check mark, and the ship bounces). Template: OrderButton; each world's main screen gives it its desk.
//
//     Need<OrderButtonCom>(m_go(), "Bottom/OrderBtn")->Use(OrderManager::Ins());
#include "engine/ui/Widget.h"
#include "framework/ui/PanelView.h"

class OrderManagerBase;

class OrderButtonCom : public PanelView {
    REFLECTED
public:
    void Use(OrderManagerBase& desk);

private:
    void UpdateOrderState();
    void OnTruckAddCase();
    Ref<OrderManagerBase> desk_;
    Part<GameObject> icon_{this, "OrderIcon"};
    Part<GameObject> progress_{this, "ProgressBgImg"};
    Part<GameObject> check_{this, "CompleterImg"};
    Part<Bar> bar_{this, "ProgressBgImg/ProgressImg"};
    bool isThere_ = false;  // the order has arrived
};
