#pragma once
// A guest's round: to the door of his building, where he pays, to his place inside, and after three seconds of looking back to where he came
// from. Each arrival leads on to the next step.
#include "core/BaseState.h"
#include "core/TimeCounter.h"
#include "events/shared/Visits.h"

class VisitorState : public BaseState {
public:
    // What he does: walks to the door, to his place and looks there, to the exit, and away. From End on he may begin anew.
    enum class VisitingState { None, OutsideToInside, ToVisiting, Visiting, InsiderToOutside, WalkToEnd, End };

    VisitorState(VisitorCom& worker, VisitorData& visitorData);
    VisitingState visitorState() const { return step_; }
    void SetEndPoint(Vector3 pos) { end_ = pos; }  // his own: others may share his place
    void SetPause(bool pause) { pause_ = pause, wasHeld_ |= pause; }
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
    bool wasHeld_ = false;  // by a ride, which has let him off outside
};
