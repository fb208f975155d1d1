#include "events/town/TownTransportCom.h"

#include "engine/data/Fields.h"
#include "engine/render/WorldPictures.h"
#include "engine/time/Clock.h"
#include "events/town/TownModel.h"
#include "events/town/TownResident.h"
#include "models/DataStatic.h"

FIELDS_OF(TownTransportCom, Component, enterPoint, exitPoint, endPoint, movePathRoot, resident)
FIELDS_OF(TownBusCom, TownTransportCom)
FIELDS_OF(TownShipCom, TownTransportCom)

void TownTransportCom::Awake() {
    enter_ = enterPoint->Position();
    exit_ = exitPoint->Position();
    end_ = endPoint->Position();
    for (GameObject* point : movePathRoot->Children()) path_.push_back(point->Position());
    Object()->SetPosition(path_.at(0));
}

TownResident* TownTransportCom::GetResident() const { return resident->Clone(resident->Parent())->Get<TownResident>(); }

void TownTransportCom::Update() {
    if (!IsOpen()) return;
    timer_.Step(Clock::Delta());
    if (!timer_.IsFinish()) return;
    timer_.Reset();
    Move();
}

void TownTransportCom::Move() {
    constexpr float ComesIn = 5;
    Tweens::KillAll(Object());
    Object()->SetPosition(path_.at(0));
    Foam(true);
    Tweens::Path(Object(), path_, ComesIn, {.orientToPath = true}).SetEase(ease_).OnComplete({this, [this] {
                                                                                          Foam(false);
                                                                                          if (DataStatic::isSceneChange()) return;
                                                                                          GenerateResident();
                                                                                          DriveAway();
                                                                                      }});
}

// Waits for four seconds, then drives out of sight.
void TownTransportCom::DriveTo(Vector3 place, Tweens::Axis axis) {
    constexpr float Waits = 4, Takes = 3;
    Tweens::LocalMove(Object(), place, Takes, axis).SetDelay(Waits).SetEase(Ease::InQuad).OnStart({this, [this] { Foam(true); }});
}

void TownTransportCom::Foam(bool isOn) {
    GameObject* wake = Object()->Find("Wake");
    if (!wake) return;
    auto* foam = wake->Get<Particles>();
    if (isOn) foam->Play();
    else foam->Stop();
}

void TownTransportCom::GenerateResident() {
    out_.Stop();
    out_ = VisitorOut();
}

// Residents who are still on a visit miss this trip.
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

void TownTransportCom::OperationVisitor(TownResident& townResident) { townResident.Warp(enter_); }

// A point two metres from the enter point, towards the vehicle. A resident becomes visible there.
Vector3 TownTransportCom::InsidePosition() const {
    constexpr float Way = 2;
    Vector3 in = Object()->Position() - enter_;
    return enter_ + glm::normalize(Vector3(in.x, 0, in.z)) * Way;
}

void TownBusCom::DriveAway() { DriveTo({0, 0, -100}, Tweens::Z); }

bool TownShipCom::IsOpen() const { return TownModel::Current().Lv() > 1; }
void TownShipCom::DriveAway() { DriveTo({-200, 0, 0}, Tweens::X); }
