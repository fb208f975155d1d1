#pragma once
// A resident's visit: to the house's door, five seconds in the queue, and away to a point out of sight.
#include "core/BaseState.h"
#include "core/TimeCounter.h"
#include "engine/Math.h"
#include "engine/time/Routine.h"

class TownResident;
class TownTransportCom;

class TownVisitorState : public BaseState {
public:
    enum class VisitorState { OutsideToInside, ToVisiting, Visiting, InsiderToOutside, WalkToEnd };
    TownVisitorState(TownResident& resident, TownTransportCom& transport);
    void GoToNextPoint();
    void Enter() override { GetOff(); }
    void Execute() override;
    void Exit() override {}

private:
    static constexpr float IdleTime = 5;
    Routine GetOff();
    void WalkTo(Vector3 place, VisitorState next);
    TownResident& resident_;
    Vector3 inside_, end_;
    TimeCounter timeCounter_{IdleTime, 0};
    VisitorState visitorState_ = VisitorState::OutsideToInside;
};
