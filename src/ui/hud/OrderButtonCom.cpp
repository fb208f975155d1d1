#include "ui/hud/OrderButtonCom.h"

#include "core/EvtDispatcher.h"
#include "data/records/OrderInfo.h"
#include "engine/data/Fields.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"
#include "framework/AppStatic.h"
#include "missions/OrderManagerBase.h"
#include "missions/OrderPanel.h"
#include "models/interfaces/IBadges.h"
#include "models/interfaces/ITutorials.h"

FIELDS_OF(OrderButtonCom, PanelView)

void OrderButtonCom::Use(OrderManagerBase& desk) {
    desk_ = &desk;
    Object()->Get<Button>()->OnClick().Add({this, [this] { OrderPanel::OpenPanel(*desk_); }});
    for (Events news : {Events::OnOrderStateChange, Events::OnAutoOrderStateChange, Events::OnTutorialFinish})
        EvtDispatcher::AddListener(news, {this, &OrderButtonCom::UpdateOrderState});
    EvtDispatcher::AddListener(Events::OnTruckAddCase, {this, &OrderButtonCom::OnTruckAddCase});
    UpdateOrderState();
}

void OrderButtonCom::UpdateOrderState() {
    if (!desk_) return;
    EOrderState state = desk_->GetOrderState();
    bool isComplete = state == EOrderState::Complete;
    check_->SetActive(isComplete);
    OnTruckAddCase();
    if (AppStatic().GameType != GameType::Normal || Service<ITutorials>().HasFinishOrderTutorial()) {
        bool waits = state == EOrderState::GenerateOrder && !desk_->AutoOrderState();
        Service<IBadges>().InspectOrder(waits ? eRedPointType::Red : eRedPointType::None);
    }
    if (std::exchange(isComplete_, isComplete) == isComplete) return;
    Tweens::KillAll(icon_.Get());
    icon_->SetLocalScale(Vector3(1));
    if (!isComplete) return;
    Tweens::Scale(icon_.Get(), 1.08f, 0.5f).SetEase(Ease::InOutSine).SetLoops(-1, Loop::Yoyo);
    check_->SetLocalScale(Vector3(0));
    Tweens::Scale(check_.Get(), 1, 0.5f).SetDelay(0.5f).SetEase(Ease::OutQuad);
}

void OrderButtonCom::OnTruckAddCase() {
    constexpr float Min = 0.0625f;  // smallest fill of the bar, so that it is always visible
    const OrderInfo* order = desk_ && desk_->CurrentOrder() >= 0 ? desk_->OrderInDelivery() : nullptr;
    progress_->SetActive(order && order->GetSeafoodCount() > 0);
    if (progress_->ActiveSelf()) bar_->SetValue(std::max(float(order->GetCurrentGet(0)) / float(std::max(order->GetSeafoodNeed(0), 1)), Min));
}
