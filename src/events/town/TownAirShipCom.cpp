// An airship that crosses the town every three minutes. A tap on it opens an offer: building points for a video.
#include "core/EvtDispatcher.h"
#include "core/TimeCounter.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/render/WorldPictures.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "models/DataStatic.h"
#include "world/visitors/VipVisitorCom.h"

class TownAirShipCom : public VipVisitorCom {
    REFLECTED
public:
    void Awake() override;
    void Update() override;

private:
    void Leave(bool isTaken) override;
    bool IsOpen() const override { return trip_.IsActive(); }
    void Fly();
    void TryChangePath();
    Ref<GameObject> pointOne, pointTwo;
    Ref<Particles> bubbles_;
    TimeCounter timer_{180, 150};  // seconds between the starts of two flights; seconds that have initially passed
    Tween trip_;
    std::array<Vector3, 2> path_{};
};
FIELDS_OF(TownAirShipCom, VipVisitorCom, pointOne, pointTwo)

void TownAirShipCom::Awake() {
    VipVisitorCom::Awake();
    bubbles_ = Object()->GetInChildren<Particles>(true);
    path_ = {pointOne->Position(), pointTwo->Position()};
    Object()->SetPosition(path_[0]);
}

void TownAirShipCom::Update() {
    timer_.Step(Clock::Delta());
    if (!timer_.IsFinish()) return;
    timer_.Reset();
    Fly();
}

void TownAirShipCom::Fly() {
    constexpr float Seconds = 60;
    TryChangePath();
    Object()->SetPosition(path_[0]);
    Object()->LookAt(path_[1]);
    bubbles_->Play();
    EvtDispatcher::Trigger(Events::OnShowHelicopter, {EVipType::TownPuffer});
    trip_ = Tweens::Move(Object(), path_[1], Seconds).SetEase(Ease::Linear).OnComplete({this, [] {
        if (!DataStatic::isSceneChange()) EvtDispatcher::Trigger(Events::OnADFinish, {EVipType::TownPuffer, false});
    }});
}

// Starts from either side with the same chance.
void TownAirShipCom::TryChangePath() {
    if (Random::Shared().Range(0, 2)) std::swap(path_[0], path_[1]);
}

// Called when the offer was taken or has ended.
void TownAirShipCom::Leave(bool) {
    trip_.Kill();
    Object()->SetPosition(path_[0]);
    bubbles_->Stop();
}
