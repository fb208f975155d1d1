#pragma once
// An object of the world that passes its taps to a callback. It needs a BoxCollider on the layer "Event".
#include "engine/physics/Collider.h"
#include "engine/time/Callback.h"

class ClickObjCom : public Component, public IOnClick {
    REFLECTED
public:
    void SetAction(Callback<void()> act) { clickAction_ = std::move(act); }
    // `act` gets `index`, so that several objects can share a callback.
    void SetAction(int index, Callback<void(int)> act);
    void OnClick() override;

private:
    Callback<void()> clickAction_;
    Callback<void(int)> clickIntAction_;
    int clickIntIndex_ = 0;
};
