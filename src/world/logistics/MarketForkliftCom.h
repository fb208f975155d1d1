#pragma once
// A forklift that brings crates from the warehouse to the market's yard. It lifts them from their heap, drives to its place at the yard and
// sets them down. Then it is free for another trip.
#include "world/logistics/BaseCarCom.h"
#include "world/logistics/CarryTrip.h"

class MarketForkliftCom : public BaseCarCom, public ICarrier {
    REFLECTED
public:
    Signal<>& OnFree() { return free_; }
    float GetNormalSpeed() const override;
    bool IsLoaded() const override { return isLoaded_; }
    int CatachCases() const;                         // maximum number of crates on one trip
    CarryTrip* Trip() const { return trip_.Get(); }  // the current trip, until the crates are set down; then null
    bool IsOnWork() const { return isOnWork_; }
    bool InStarPos() const { return glm::distance(Object()->Position(), home_) < 2; }  // within 2 m of where it waits
    void Send(std::shared_ptr<CarryTrip> trip, Vector3 goods);  // `goods`: position of the crates on their heap

    Routine GoTo(Vector3 place) override;
    Routine Grab(CasesCom* load) override;
    void EndTrip() override;
    void Start() override;

private:
    struct GoHome;
    void BecomeFree();
    Routine DriveTo(Vector3 place);
    Ref<GameObject> lanes_, yard_, forks_;
    Ref<CarryTrip> trip_;
    Signal<> free_;
    Vector3 home_{0, 0, 0}, goods_{0, 0, 0};
    float facing_ = 0;
    bool isOnWork_ = false, isLoaded_ = false;
};
