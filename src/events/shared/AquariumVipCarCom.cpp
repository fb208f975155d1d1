#include "events/shared/AquariumVipCarCom.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/time/Clock.h"
#include "events/shared/AquariumVipMan.h"

FIELDS_OF(AquariumVipCarCom, VipVisitorCom, enterPathRoot, exitPathRoot, vipMan, particleRoot)

static constexpr float DriveTime = 3;

void AquariumVipCarCom::Awake() {
    VipVisitorCom::Awake();
    if (particleRoot) particleRoot->SetActive(false);
}

void AquariumVipCarCom::Update() {
    if (DataStatic::isSceneChange() || state_ == CarState::Moving) return;
    if (state_ == CarState::Cd) {
        if (CanStepCDTime()) cdTimer_.Step(Clock::Delta());
        if (cdTimer_.IsFinish()) Enter();
        return;
    }
    waitTimer_.Step(Clock::Delta());
    if (waitTimer_.IsFinish()) EvtDispatcher::Trigger(Events::OnADFinish, {type_, false});  // the sign in the side column goes, too
}

EVipType AquariumVipCarCom::CoinsOrDice(EVipType coins, EVipType dice) {
    constexpr float Coins = 0.75f;  // of all guests
    return Random::Shared().Range(0.0f, 1.0f) > Coins ? dice : coins;
}

void AquariumVipCarCom::Enter() {
    std::vector<Vector3> way = AquariumVipMan::PointsOf(*enterPathRoot);
    Object()->SetPosition(way.at(0));
    type_ = GetVipType();
    state_ = CarState::Moving;
    isTaken_ = false;
    EvtDispatcher::Trigger(Events::OnShowHelicopter, {type_});
    way_ = Tweens::Path(Object(), std::move(way), DriveTime, {.faces = true}).SetEase(Ease::InOutSine).OnComplete({this, &AquariumVipCarCom::OnArrive});
}

void AquariumVipCarCom::OnArrive() {
    waitTimer_.Reset();
    state_ = CarState::Enable;
    if (particleRoot) particleRoot->SetActive(true);
    vipMan->Play(type_, *this);
    if (isTaken_) Exit();
}

void AquariumVipCarCom::Leave(bool) {
    if (state_ == CarState::Enable) Exit();
    else isTaken_ = true;
}

void AquariumVipCarCom::Exit() {
    state_ = CarState::Moving;
    if (particleRoot) particleRoot->SetActive(false);
    float pause = vipMan->Back();
    way_ = Tweens::Path(Object(), AquariumVipMan::PointsOf(*exitPathRoot), DriveTime, {.curved = false, .faces = true})
               .SetEase(Ease::InOutSine)
               .SetDelay(pause)
               .OnComplete({this, [this] {
                                cdTimer_.Reset();
                                state_ = CarState::Cd;
                            }});
}
