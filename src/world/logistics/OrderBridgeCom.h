#pragma once
// The flap between the porters and the vehicle that takes an order away: down while it is loaded.
#include "engine/scene/Object.h"

enum class EOrderState;

class OrderBridgeCom : public Component {
    LISTED
public:
    void Start() override;

private:
    void OnOrderStateChanged(EOrderState state);
    bool isDown_ = false;
};
