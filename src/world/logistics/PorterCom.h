#pragma once
// A porter on foot, who waits until sent on a trip with goods, and then comes back.
#include "world/logistics/CarryTrip.h"
#include "world/logistics/WorkerBaseCom.h"

class PorterCom : public WorkerBaseCom, public ICarrier {
    REFLECTED
public:
    void Init(int index) override;
    CarryTrip* Trip() const { return trip_.Get(); }  // null while the porter is free
    void Send(std::shared_ptr<CarryTrip> trip);

    Routine GoTo(Vector3 place) override { return Walk(place); }
    Routine Grab(CasesCom* load) override;
    void EndTrip() override;

private:
    void Wait();
    Ref<CarryTrip> trip_;
    float facing_ = 0;
};
