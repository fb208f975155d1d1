#include "world/logistics/MarketForkliftCom.h"

#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/nav/Spline.h"
#include "engine/scene/Need.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/production/CasesCom.h"

FIELDS_OF(MarketForkliftCom, BaseCarCom, in_, out_, forks_)

// Out of the yard, and back to where it waits. It may be sent again from there on.
struct MarketForkliftCom::GoHome : BaseState {
    GoHome(MarketForkliftCom& forklift, bool isInYard) : forklift_(forklift), isInYard_(isInYard) {}
    void Enter() override { Run(); }
    void Execute() override {}
    void Exit() override {}

private:
    Routine Run() {
        if (isInYard_) co_await forklift_.DriveAlong(forklift_.out_.Get());
        forklift_.BecomeFree();
        co_await Seconds(0.2f);  // ends here when it was sent
        co_await forklift_.DriveTo(forklift_.home_);
        co_await forklift_.TurnTo(forklift_.facing_, 0.5f);
        forklift_.BecomeFree();
    }
    MarketForkliftCom& forklift_;
    bool isInYard_;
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

// ---------------------------------------------------------------- a trip
// Empty it goes straight to the goods, and loaded by its way into the yard, where it sets them down.
Routine MarketForkliftCom::GoTo(Vector3 place) {
    constexpr float TurnTime = 0.5f;
    if (!isLoaded_) {
        co_await DriveTo(place);
        Vector3 way = goods_ - Object()->Position();
        co_await TurnTo(Math::Degrees(std::atan2(way.x, way.z)), TurnTime);
        co_return;
    }
    co_await DriveAlong(in_.Get());
    co_await Object()->Get<ClipPlayer>()->PlayToEnd("forklift_give", Player().GetAnimSpeed());
}

// They hop onto the forks from where they lay.
Routine MarketForkliftCom::Grab(CasesCom* load) {
    constexpr float Time = 0.25f, High = 0.3f;
    isLoaded_ = true;
    GameObject* crate = load->Object();
    Spot lay = Spot::Of(*crate);
    crate->SetParent(forks_.Get());
    crate->SetActive(true);
    crate->SetLocalPosition({0, 0, 0});
    crate->SetLocalAngles({0, 0, 0});
    Tweens::Hop(crate, lay, High, Time);
    co_await Seconds(Time);
    co_await Object()->Get<ClipPlayer>()->PlayToEnd("forklift_take", Player().GetAnimSpeed());
}

void MarketForkliftCom::EndTrip() {
    bool isInYard = isLoaded_;
    trip_.Clear();
    isLoaded_ = false;
    ChangeState(std::make_shared<GoHome>(*this, isInYard));
}

void MarketForkliftCom::BecomeFree() {
    isOnWork_ = false;
    free_();
}
