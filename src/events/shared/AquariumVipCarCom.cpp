#include "events/shared/AquariumVipCarCom.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/OrrinExtension.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/time/Clock.h"
#include "events/shared/AquariumVipMan.h"
#include "world/logistics/RightOfWayCom.h"

FIELDS_OF(AquariumVipCarCom, VipVisitorCom, enterPathRoot, exitPathRoot, vipMan, particleRoot)

void AquariumVipCarCom::Awake() {
    VipVisitorCom::Awake();
    WaitTimer = TimeCounter(GetWaitTime(), 0);
    CdTimer = GetColdDownTimer();
    if (particleRoot) particleRoot->SetActive(false);
}

void AquariumVipCarCom::Update() {
    if (DataStatic::isSceneChange() || state_ == CarState::Moving) return;
    if (state_ == CarState::Cd) {
        if (CanStepCDTime()) CdTimer.Step(Clock::Delta());
        if (CdTimer.IsFinish()) Enter();
        return;
    }
    WaitTimer.Step(Clock::Delta());
    // Makes the car leave, and removes the offer from the side column.
    if (WaitTimer.IsFinish()) EvtDispatcher::Trigger(Events::OnADFinish, {type_, false});
}

EVipType AquariumVipCarCom::CoinsOrDice(EVipType coins, EVipType dice) {
    constexpr float Coins = 0.75f;  // share of VIPs who bring coins
    return Random::Shared().Range(0.0f, 1.0f) > Coins ? dice : coins;
}

void AquariumVipCarCom::Enter() {
    std::vector<Vector3> way = AquariumVipMan::PointsOf(*enterPathRoot);
    Object()->SetPosition(last_ = way.at(0));
    Object()->LookAt(way.at(1));
    type_ = GetVipType();
    state_ = CarState::Moving;
    isTaken_ = false;
    if (GameObject* seat = Object()->Find("Seat")) vipMan->Ride(*seat);
    EvtDispatcher::Trigger(Events::OnShowHelicopter, {type_});
    move_ = Tweens::Path(Object(), std::move(way), GetMoveTime()).SetEase(Ease::InOutSine).OnStep({this, &AquariumVipCarCom::Steer}).OnComplete({this, &AquariumVipCarCom::OnParked});
}

// Turns the car gradually at the corners of its path.
void AquariumVipCarCom::Steer() {
    constexpr float DegreesPerSecond = 240;
    OrrinExtension::FaceMovement(Object(), last_, DegreesPerSecond);
}

void AquariumVipCarCom::OnParked() {
    WaitTimer.Reset();
    state_ = CarState::Enable;
    OnArrive();
    if (isTaken_) Exit();
}

void AquariumVipCarCom::OnArrive() {
    if (particleRoot) particleRoot->SetActive(true);
    vipMan->Play(type_, *this);
}

void AquariumVipCarCom::Leave(bool) {
    if (state_ == CarState::Enable) Exit();
    else isTaken_ = true;
}

float AquariumVipCarCom::OnLeave() {
    if (particleRoot) particleRoot->SetActive(false);
    return vipMan->Back();
}

void AquariumVipCarCom::Exit() {
    state_ = CarState::Moving;
    DriveOff(OnLeave());
}

// Leaves when the VIP is in the car. A car with a RightOfWayCom first waits up to 4 seconds for people on its path.
Routine AquariumVipCarCom::DriveOff(float pause) {
    co_await Seconds(pause);
    if (auto* right = Object()->Get<RightOfWayCom>()) {
        Routine way = right->WaitForPeople();
        co_await way;
    }
    move_ = Tweens::Path(Object(), AquariumVipMan::PointsOf(*exitPathRoot), GetMoveTime(), {.curved = false})
               .SetEase(Ease::InCubic)
               .OnStep({this, &AquariumVipCarCom::Steer})
               .OnComplete({this, [this] {
                                CdTimer.Reset();
                                state_ = CarState::Cd;
                            }});
}
