#include "world/logistics/PorterCom.h"

#include "engine/data/Fields.h"

FIELDS_OF(PorterCom, WorkerBaseCom)

void PorterCom::Init(int index) {
    WorkerBaseCom::Init(index);
    facing_ = Object()->LocalAngles().y;
    Wait();
}

void PorterCom::Send(std::shared_ptr<CarryTrip> trip) {
    EndWaiting();
    trip_ = trip.get();
    ChangeState(std::move(trip));
}

Routine PorterCom::Grab(CasesCom* load) {
    AddCasesImmediate(load);
    co_await Seconds(GrabTime);
}

void PorterCom::EndTrip() {
    trip_.Clear();
    CarryOff();
    ChangeIdleState();
    WalkTo(defaultPos(), {this, &PorterCom::Wait});
}

void PorterCom::Wait() {
    constexpr float Patience = 30;
    Turn(facing_, 0.3f);
    BeginWaiting(Patience);
}
