#pragma once
// One state of a state machine.
#include "engine/scene/Ref.h"

class BaseState : public Tracked {
public:
    virtual void Enter() = 0;    // once, when this becomes the current state
    virtual void Execute() = 0;  // in each FSM::Update() while this is the current state
    virtual void Exit() = 0;     // once, when this stops being the current state
};
