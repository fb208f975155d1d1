#include "world/logistics/MarketForkliftCom.h"

#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/nav/Spline.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/production/CasesCom.h"

FIELDS_OF(MarketForkliftCom, BaseCarCom, lanes_, yard_, forks_)

// Drives back to its waiting place, unless it is sent on another trip.
struct MarketForkliftCom::GoHome : BaseState {
    explicit GoHome(MarketForkliftCom& forklift) : forklift_(forklift) {}
    void Enter() override { Run(); }
    void Execute() override {}
    void Exit() override {}

private:
    Routine Run() {
        co_await NextFrame();  // the yard gets the delivered crates in this frame
        forklift_.BecomeFree();
        co_await NextFrame();  // if the forklift was sent again, this state ends here
        co_await forklift_.DriveTo(forklift_.home_);
        co_await forklift_.TurnTo(forklift_.facing_, 0.5f);
        forklift_.BecomeFree();
    }
    MarketForkliftCom& forklift_;
};

void MarketForkliftCom::Start() {
    home_ = Object()->Position();
    facing_ = Object()->Angles().y;
}

float MarketForkliftCom::GetNormalSpeed() const { return Player().GetMarketCarrySpeedByManager() * 6; }
int MarketForkliftCom::CatachCases() const { return std::max(Player().GetMarketCarryCapacityByManager(), 1); }

void MarketForkliftCom::Send(std::shared_ptr<CarryTrip> trip, Vector3 goods) {
    goods_ = goods;
    isOnWork_ = true;
    isLoaded_ = false;
    trip_ = trip.get();
    ChangeState(std::move(trip));
}

// ---------------------------------------------------------------- trip
// Drives straight to `place`, or along a lane if another vehicle is in the way.
Routine MarketForkliftCom::DriveTo(Vector3 place) {
    Vector3 here = Object()->Position();
    std::vector<Route> routes{{place}};
    for (const Spline* lane : lanes_->GetAllInChildren<Spline>()) routes.push_back({lane->PointAt(lane->NearestTo(here)), lane->PointAt(lane->NearestTo(place)), place});
    return Drive(std::move(routes));
}

Routine MarketForkliftCom::GoTo(Vector3 place) {
    constexpr float TurnTime = 0.5f;
    if (!isLoaded_) {
        co_await DriveTo(place);
        Vector3 way = goods_ - Object()->Position();
        co_await TurnTo(Math::Degrees(std::atan2(way.x, way.z)), TurnTime);
        co_return;
    }
    co_await DriveTo(yard_->Position());
    co_await Object()->Get<ClipPlayer>()->PlayToEnd("forklift_give", Player().GetAnimSpeed());
}

// The crates hop from their heap onto the forks.
Routine MarketForkliftCom::Grab(CasesCom* load) {
    constexpr float Time = 0.25f, High = 0.3f;
    isLoaded_ = true;
    GameObject* crate = load->Object();
    WorldPose lay = WorldPose::Of(*crate);
    crate->SetParent(forks_.Get());
    crate->SetActive(true);
    crate->SetLocalPosition({0, 0, 0});
    crate->SetLocalAngles({0, 0, 0});
    Tweens::Hop(crate, lay, High, Time);
    co_await Seconds(Time);
    co_await Object()->Get<ClipPlayer>()->PlayToEnd("forklift_take", Player().GetAnimSpeed());
}

void MarketForkliftCom::EndTrip() {
    trip_.Clear();
    isLoaded_ = false;
    ChangeState(std::make_shared<GoHome>(*this));
}

void MarketForkliftCom::BecomeFree() {
    isOnWork_ = false;
    free_();
}
