#pragma once
// A porter of the warehouse. He waits at his place until he is sent for crates; managers and boosts make him faster.
#include "world/logistics/CarryTrip.h"
#include "world/logistics/WorkerBaseCom.h"

class WareHouseWorkerCom : public WorkerBaseCom, public ICarrier {
    LISTED
public:
    void Init(int type) override;  // his number
    int CatachCases() const { return catachCases_; }  // boxes a trip
    CarryTrip* Trip() const { return trip_.Get(); }   // none while he is free
    void Send(std::shared_ptr<CarryTrip> trip);
    void Update() override;

    Routine GoTo(Vector3 place) override { return Walk(place); }
    Routine Grab(CasesCom* load) override;
    void EndTrip() override;

private:
    void OnAddCatchedBuff(const EventArgs& args);
    void UpdateCarry();
    void UpdateSpeed();
    void Wait();
    Ref<CarryTrip> trip_;
    Ref<GameObject> buffEffect_;
    float leftBuffTime_ = 0, facing_ = 0;
    int catachCases_ = 1;
};
