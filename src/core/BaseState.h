#pragma once
// One phase of a state machine.
#include "engine/scene/Ref.h"

class BaseState : public Tracked {
public:
    virtual void Enter() = 0;    // once, when it becomes current
    virtual void Execute() = 0;  // each frame while it is
    virtual void Exit() = 0;     // once, when it stops being current
};
