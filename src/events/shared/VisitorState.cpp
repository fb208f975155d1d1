#include "events/shared/VisitorState.h"

#include "engine/time/Clock.h"
#include "events/shared/VisitorCom.h"

static constexpr float IdleTime = 3, TurnTime = 0.3f;

VisitorState::VisitorState(VisitorCom& worker, VisitorData& visitorData) : worker_(worker), data_(&visitorData), end_(visitorData.EndPosition), stay_(IdleTime, 0) {}

void VisitorState::Enter() {
    worker_.RandomSpeed();
    GoToNextPoint();
}

void VisitorState::WalkTo(Vector3 place, VisitingState next) {
    step_ = next;
    walking_ = true;
    worker_.WalkTo(place, {this, &VisitorState::GoToNextPoint});
}

void VisitorState::GoToNextPoint() {
    using enum VisitingState;
    walking_ = false;
    switch (step_) {
        case None: break;
        case OutsideToInside: return WalkTo(data_->NextEnterPosition(), ToVisiting);
        case ToVisiting:
            data_->OnEnterBuilding(worker_);  // a ride may hold the visitor from now on
            worker_.ShowPayment(data_->Price());
            return WalkTo(data_->TargetPosition, Visiting);
        case Visiting: worker_.Turn(data_->Facing, TurnTime); break;
        case InsiderToOutside: {
            Vector3 exit = wasHeld_ ? worker_.Object()->Position() : data_->NextExitPosition();
            GiveBack();
            worker_.RandomSpeed();
            worker_.PlayRandomEmoji();
            return WalkTo(exit, WalkToEnd);
        }
        case WalkToEnd: return WalkTo(end_, End);
        case End: worker_.GoInside(); break;
    }
}

void VisitorState::Execute() {
    if (step_ != VisitingState::Visiting || walking_ || pause_) return;
    stay_.Step(Clock::Delta());
    if (!stay_.IsFinish()) return;
    step_ = VisitingState::InsiderToOutside;
    GoToNextPoint();
}

void VisitorState::Exit() {
    step_ = VisitingState::End;
    GiveBack();
}

void VisitorState::GiveBack() {
    if (data_) worker_.RecycleVisitorData(*data_);
    data_.Clear();
}
