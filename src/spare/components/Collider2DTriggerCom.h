#pragma once
// Tells others what touches the trigger of its object.
#include "engine/physics/Collider.h"
#include "engine/time/Callback.h"

class Collider2DTriggerCom : public Component {
    LISTED
public:
    Callback<void(Collider&)> onTriggerEnter, onTriggerStay, onTriggerExit;
    void OnTriggerEnter(Collider& other) override { onTriggerEnter(other); }
    void OnTriggerStay(Collider& other) override { onTriggerStay(other); }
    void OnTriggerExit(Collider& other) override { onTriggerExit(other); }
};
