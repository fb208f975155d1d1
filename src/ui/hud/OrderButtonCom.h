#pragma once
// The menu's button for the orders. It shows their state: a badge if the player can accept an order, a bar during a delivery, and a check mark
// when the order is complete and its reward can be taken; the picture then pulses. Use the template OrderButton. The main panel connects it:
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
    bool isComplete_ = false;
};
