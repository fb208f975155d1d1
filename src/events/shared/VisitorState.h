#pragma once
// A visit to a building. The visitor pays at the door, walks to a place inside or, in the theme park, takes a ride, then stays for three
// seconds and leaves.
#include "core/BaseState.h"
#include "core/TimeCounter.h"
#include "events/shared/Visits.h"

class VisitorState : public BaseState {
public:
    // ToVisiting: walking to the door. Visiting: from the door until the visitor leaves, including a ride. WalkToEnd: walking to the exit.
    // End: walking from the exit to the end point, or the visit has ended; a new visit can begin.
    enum class VisitingState { None, OutsideToInside, ToVisiting, Visiting, InsiderToOutside, WalkToEnd, End };

    VisitorState(VisitorCom& worker, VisitorData& visitorData);
    VisitingState visitorState() const { return step_; }
    void SetEndPoint(Vector3 pos) { end_ = pos; }  // stored here and not in VisitorData, which several visitors may share
    void SetPause(bool pause) {
        pause_ = pause;
        wasHeld_ |= pause;
    }
    void SetWalkingStat(bool walking) { walking_ = walking; }
    void GoToNextPoint();

    void Enter() override;
    void Execute() override;
    void Exit() override;

private:
    void WalkTo(Vector3 place, VisitingState next);
    void GiveBack();
    VisitorCom& worker_;
    Ref<VisitorData> data_;
    Vector3 end_;
    TimeCounter stay_;
    VisitingState step_ = VisitingState::OutsideToInside;
    bool walking_ = false, pause_ = false;
    bool wasHeld_ = false;  // true once held by a ride; riders get off at the exit
};
