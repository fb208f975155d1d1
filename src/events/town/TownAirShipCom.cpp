#include "events/town/TownAirShipCom.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/render/WorldPictures.h"
#include "engine/time/Clock.h"
#include "models/DataStatic.h"

FIELDS_OF(TownAirShipCom, VipVisitorCom, pointOne, pointTwo)

void TownAirShipCom::Awake() {
    VipVisitorCom::Awake();
    bubbles_ = Object()->GetInChildren<Particles>(true);
    Object()->SetPosition(pointOne->Position());
}

void TownAirShipCom::Update() {
    timer_.Step(Clock::Delta());
    if (!timer_.IsFinish()) return;
    timer_.Reset();
    Fly();
}

void TownAirShipCom::Fly() {
    constexpr float Seconds = 60;
    if (Random::Shared().Range(0, 2)) isBack_ = !isBack_;
    Vector3 from = (isBack_ ? pointTwo : pointOne)->Position(), to = (isBack_ ? pointOne : pointTwo)->Position();
    Object()->SetPosition(from);
    Object()->LookAt(to);
    bubbles_->Play();
    EvtDispatcher::Trigger(Events::OnShowHelicopter, {EVipType::TownPuffer});
    trip_ = Tweens::Move(Object(), to, Seconds).SetEase(Ease::Linear).OnComplete({this, [] {
        if (!DataStatic::isSceneChange()) EvtDispatcher::Trigger(Events::OnADFinish, {EVipType::TownPuffer, false});
    }});
}

// It was taken, or it has arrived.
void TownAirShipCom::Leave(bool) {
    trip_.Kill();
    Object()->SetPosition((isBack_ ? pointTwo : pointOne)->Position());
    bubbles_->Stop();
}
