#include "events/town/TownVisitorState.h"

#include "engine/time/Clock.h"
#include "events/town/TownResident.h"
#include "events/town/TownTransportCom.h"

TownVisitorState::TownVisitorState(TownResident& resident, TownTransportCom& transport)
    : resident_(resident), inside_(transport.InsidePosition()), end_(transport.GetEndPoint()) {}

Routine TownVisitorState::GetOff() {
    Routine door = resident_.ComeOut(inside_);
    co_await door;
    GoToNextPoint();
}

void TownVisitorState::WalkTo(Vector3 place, VisitorState next) {
    visitorState_ = next;
    resident_.WalkTo(place, {this, &TownVisitorState::GoToNextPoint});
}

void TownVisitorState::GoToNextPoint() {
    using enum VisitorState;
    switch (visitorState_) {
        case OutsideToInside: return WalkTo(resident_.GetBuildingEnter(), ToVisiting);
        case ToVisiting:
            visitorState_ = Visiting;
            return resident_.EnterBuilding();
        case Visiting: return;
        case InsiderToOutside:
            resident_.ExitBuilding();
            return WalkTo(end_, WalkToEnd);
        case WalkToEnd: return resident_.EndVisit();
    }
}

void TownVisitorState::Execute() {
    if (visitorState_ != VisitorState::Visiting) return;
    timeCounter_.Step(Clock::Delta());
    if (!timeCounter_.IsFinish()) return;
    visitorState_ = VisitorState::InsiderToOutside;
    GoToNextPoint();
}
