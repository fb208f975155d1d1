// The flap between the porters and the vehicle that takes an order away. It is down while an accepted order still needs boxes.
#include "engine/data/Fields.h"
#include "engine/tween/Tween.h"
#include "missions/OrderManager.h"
#include "models/DataStatic.h"

class OrderBridgeCom : public Component {
    REFLECTED
public:
    void Start() override;

private:
    void OnOrderStateChanged(EOrderState state);
    bool isDown_ = false;
};
FIELDS_OF(OrderBridgeCom, Component)

void OrderBridgeCom::Start() {
    if (!DataStatic::player()) return;
    OrderManager& orders = OrderManager::Ins();
    orders.OnOrderStateChanged().Add({this, &OrderBridgeCom::OnOrderStateChanged});
    OnOrderStateChanged(orders.GetOrderState());
}

void OrderBridgeCom::OnOrderStateChanged(EOrderState state) {
    bool down = state == EOrderState::Delivery;
    if (std::exchange(isDown_, down) == down) return;
    Tweens::KillAll(Object());
    Tweens::LocalRotate(Object(), {down ? -90.0f : 0, 0, 0}, 1).SetEase(Ease::Linear).SetDelay(down ? 0 : 1);
}
