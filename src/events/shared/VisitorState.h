#pragma once
// A visit: to the building's door, where the visitor pays, to a place inside, and after three seconds to the end point. Each arrival starts
// the next step.
#include "core/BaseState.h"
#include "core/TimeCounter.h"
#include "events/shared/Visits.h"

class VisitorState : public BaseState {
public:
    // ToVisiting: walking to the door. Visiting: walking to the place inside, and looking around. WalkToEnd: walking to the exit. End:
    // walking back, or later; a new visit can begin.
    enum class VisitingState { None, OutsideToInside, ToVisiting, Visiting, InsiderToOutside, WalkToEnd, End };

    VisitorState(VisitorCom& worker, VisitorData& visitorData);
    VisitingState visitorState() const { return step_; }
    void SetEndPoint(Vector3 pos) { end_ = pos; }  // kept in the visit, because other visitors may share the place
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
    bool wasHeld_ = false;  // a ride has held the visitor, and let them off outside
};
