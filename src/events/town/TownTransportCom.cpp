#include "events/town/TownTransportCom.h"

#include "engine/data/Fields.h"
#include "engine/nav/NavAgent.h"
#include "engine/numbers/Random.h"
#include "engine/time/Clock.h"
#include "events/town/TownBuildingCom.h"
#include "events/town/TownModel.h"
#include "models/DataStatic.h"
#include "world/market/ResidentCom.h"

FIELDS_OF(TownResident, WorkerBaseCom)
FIELDS_OF(TownTransportCom, Component, enterPoint, exitPoint, endPoint, movePathRoot, resident)
FIELDS_OF(TownBusCom, TownTransportCom)
FIELDS_OF(TownShipCom, TownTransportCom, startPoint)

// ---------------------------------------------------------------- one of its people
// To the door, a while in the queue, and where nobody sees him go home.
struct TownResident::Outing : BaseState {
    Outing(TownResident& who, Vector3 end) : who_(who), end_(end) {}
    void Enter() override { Run(); }
    void Execute() override {}
    void Exit() override {}

private:
    static constexpr float IdleTime = 5;
    Routine Run() {
        co_await who_.Walk(who_.home_->GetEnterPosition());
        who_.home_->EnterQueue(who_);
        co_await Seconds(IdleTime);
        who_.home_->LeaveQueue(who_);
        co_await who_.Walk(end_);
        who_.isOut_ = false;
        who_.Object()->SetActive(false);
    }
    TownResident& who_;
    Vector3 end_;
};

bool TownResident::Visit(Vector3 from, ITownPointProvider& transport) {
    if (!home_ || isOut_) return false;
    isOut_ = true;
    Object()->SetPosition(from);
    Object()->SetActive(true);
    if (!std::exchange(isKnown_, true)) Init(0);
    GetAgent()->Warp(from);
    GetAgent()->SetPriority(Random::Shared().Range(1, 50));
    ChangeCurrentCharacter(ResidentCom::AnyLook());
    ChangeState(std::make_shared<Outing>(*this, transport.GetEndPoint()));
    return true;
}

void TownResident::Stand(Vector3 place) {
    if (std::exchange(place_, place) != place || IsStopped()) WalkTo(place);
}

// ---------------------------------------------------------------- the way here
void TownTransportCom::Awake() {
    enter_ = enterPoint->Position(), exit_ = exitPoint->Position(), end_ = endPoint->Position();
    for (GameObject* point : movePathRoot->Children()) way_.push_back(point->Position());
    Object()->SetPosition(way_.at(0));
}

void TownTransportCom::Invite(TownBuildingCom& building, int count) {
    for (int i = 0; i < count; ++i) {
        auto* who = resident->Clone(resident->Parent())->Get<TownResident>();
        who->SetBuilding(building);
        Register(*who, i);
    }
}

void TownTransportCom::Update() {
    if (!IsOpen()) return;
    timer_.Step(Clock::Delta());
    if (!timer_.IsFinish()) return;
    timer_.Reset();
    Move();
}

// It stops for a while, and is out of sight before it comes again.
void TownTransportCom::Move() {
    constexpr float ComesIn = 5, Waits = 4;
    trip_.Kill();
    Tweens::KillAll(Object());
    Object()->SetPosition(way_.at(0));
    trip_ = Tweens::Path(Object(), way_, ComesIn, {.faces = true}).SetEase(ease_).OnComplete({this, [this] {
        if (DataStatic::isSceneChange()) return;
        out_.Stop();
        out_ = VisitorOut();
        trip_ = Tweens::Number(0, 1, Waits, {this, [](float) {}}).OnComplete({this, &TownTransportCom::DriveAway});
    }});
}

Routine TownTransportCom::VisitorOut() {
    constexpr float Gap = 0.5f;
    std::vector<Ref<TownResident>> group = rounds_.Next();
    for (size_t i = group.size(); i-- > 0;) {
        if (group[i] && group[i]->Visit(Stop(), *this)) co_await Seconds(Gap);
    }
}

void TownBusCom::DriveAway() { Tweens::LocalMove(Object(), {0, 0, -100}, 3, Tweens::Z).SetEase(Ease::InQuad); }

bool TownShipCom::IsOpen() const { return TownModel::Current().Lv() > 1; }
Vector3 TownShipCom::Stop() const { return startPoint->Position(); }
void TownShipCom::DriveAway() { Tweens::LocalMove(Object(), {-200, 0, 0}, 3, Tweens::X).SetEase(Ease::InQuad); }
