#pragma once
// The orders of the main game, as the screens see them. News come by OnOrderStateChange, OnAutoOrderStateChange and OnTruckAddCase,
// the last once the delivery is counted.
#include "core/Kinds.h"
#include "models/neighbours/Neighbour.h"

struct OrderInfo;

struct IOrderDesk : Tracked {
    virtual EOrderState GetOrderState() { return EOrderState::CD; }
    virtual bool AutoOrderState() { return false; }
    virtual const OrderInfo* CurrentOrder() { return nullptr; }  // the one that is delivered; none while none is chosen
};
