#pragma once
// A spot in the world that hands its taps on to whoever cares for it. It needs a box on the layer "Event".
#include "engine/physics/Collider.h"
#include "engine/time/Callback.h"

class ClickObjCom : public Component, public IOnClick {
    REFLECTED
public:
    void SetAction(Callback<void()> act) { clickAction_ = std::move(act); }
    // For one of several spots that share a handler.
    void SetAction(int index, Callback<void(int)> act);
    void OnClick() override;

private:
    Callback<void()> clickAction_;
    Callback<void(int)> clickIntAction_;
    int clickIntIndex_ = 0;
};
