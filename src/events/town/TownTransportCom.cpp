#include "events/town/TownTransportCom.h"

#include "engine/data/Fields.h"
#include "engine/time/Clock.h"
#include "events/town/TownModel.h"
#include "events/town/TownResident.h"
#include "models/DataStatic.h"

FIELDS_OF(TownTransportCom, Component, enterPoint, exitPoint, endPoint, movePathRoot, resident)
FIELDS_OF(TownBusCom, TownTransportCom)
FIELDS_OF(TownShipCom, TownTransportCom, startPoint)

void TownTransportCom::Awake() {
    enter_ = enterPoint->Position(), exit_ = exitPoint->Position(), end_ = endPoint->Position();
    for (GameObject* point : movePathRoot->Children()) way_.push_back(point->Position());
    Object()->SetPosition(way_.at(0));
}

TownResident* TownTransportCom::GetResident() const { return resident->Clone(resident->Parent())->Get<TownResident>(); }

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
        GenerateResident();
        trip_ = Tweens::Number(0, 1, Waits, {this, [](float) {}}).OnComplete({this, &TownTransportCom::DriveAway});
    }});
}

void TownTransportCom::GenerateResident() {
    out_.Stop();
    out_ = VisitorOut();
}

// Who is still on his way misses this trip.
Routine TownTransportCom::VisitorOut() {
    constexpr float Gap = 0.5f;
    std::vector<Ref<TownResident>> group = rounds_.Next();
    for (size_t i = group.size(); i-- > 0;) {
        if (!group[i] || group[i]->IsVisiting()) continue;
        OperationVisitor(*group[i]);
        group[i]->ChangeVisitorState(*this);
        co_await Seconds(Gap);
    }
}

void TownTransportCom::OperationVisitor(TownResident& townResident) { townResident.Warp(Object()->Position()); }
void TownBusCom::DriveAway() { Tweens::LocalMove(Object(), {0, 0, -100}, 3, Tweens::Z).SetEase(Ease::InQuad); }

bool TownShipCom::IsOpen() const { return TownModel::Current().Lv() > 1; }
void TownShipCom::OperationVisitor(TownResident& townResident) { townResident.Warp(startPoint->Position()); }
void TownShipCom::DriveAway() { Tweens::LocalMove(Object(), {-200, 0, 0}, 3, Tweens::X).SetEase(Ease::InQuad); }
