#include "world/logistics/CarryTrip.h"

#include "framework/Mgr.h"
#include "world/production/CasesCom.h"
#include "world/production/ResourcesManager.h"

CarryTrip::CarryTrip(ICarrier& carrier, CrateClaim goods, Vector3 from, Vector3 to, Callback<void(const Delivery&)> deliver)
    : carrier_(carrier), goods_(std::move(goods)), count_(goods_.Count()), from_(from), to_(to), deliver_(std::move(deliver)) {}

void CarryTrip::Exit() {
    if (load_) Mgr::resourcesMgr()->ReleasePrefab(load_.Get());
}
void CarryTrip::StopAction() {
    goods_.Arrive();
    carrier_.EndTrip();
}

Routine CarryTrip::Run() {
    co_await carrier_.GoTo(from_);
    load_ = goods_.Carry();
    if (!load_) {
        StopAction();
        co_return;
    }
    co_await carrier_.Grab(load_.Get());
    co_await carrier_.GoTo(to_);
    NormalStopAction();
}

void CarryTrip::NormalStopAction() {
    auto deliver = deliver_;
    Delivery delivery{load_->GetSeafoodType(), count_, load_->GetCasePrice(), load_->GetProcessType(), WorldPose::Of(*load_->Object())};
    StopAction();  // destroys this trip
    deliver(delivery);
}
