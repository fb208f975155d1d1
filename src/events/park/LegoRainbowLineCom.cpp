#include "events/park/LegoRainbowLineCom.h"

#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/nav/Spline.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "events/park/LegoMachineBaseCom.h"
#include "events/shared/VisitorCom.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"

FIELDS_OF(LegoRainbowLineCom, Component)
FIELDS_OF(LegoRainbowLineItemCom, Component)

// ---------------------------------------------------------------- lane
void LegoRainbowLineCom::Init(LegoMachineBaseCom& slide, float visitorFallPos) {
    slide_ = &slide;
    visitorFallPos_ = visitorFallPos;
}
Spline& LegoRainbowLineCom::spline() const { return *Need<Spline>(Object(), "Way"); }

int LegoRainbowLineCom::curPlayVisitor() const {
    return int(std::ranges::count_if(items, [](const auto& item) { return item->isOnWork(); }));
}

void LegoRainbowLineCom::AddVisitor(VisitorCom& visitor) {
    auto free = std::ranges::find_if(items, [](const auto& item) { return !item->isOnWork(); });
    (free == items.end() ? AddLineItem() : **free).AddVisitor(visitor);
}

LegoRainbowLineItemCom& LegoRainbowLineCom::AddLineItem() {
    GameObject* raft = Need<GameObject>(Object(), "Cube")->Clone(Object());
    raft->SetActive(true);
    auto* item = raft->Add<LegoRainbowLineItemCom>();
    item->Init(*this);
    items.emplace_back(item);
    return *item;
}

void LegoRainbowLineCom::RemoveAllPlayingVisitor() {
    for (const auto& item : items) item->RemoveVisitor();
}

// ---------------------------------------------------------------- raft
static constexpr float GrowSeconds = 0.25f;  // seconds in which a raft grows or shrinks

void LegoRainbowLineItemCom::AddVisitor(VisitorCom& visitor) {
    _visitorCom = &visitor;
    _casesSplineCtrl = Object()->GetOrAdd<Follower>();
    _casesSplineCtrl->SetLoops(false);
    _casesSplineCtrl->SetSpeed(0);
    _casesSplineCtrl->SetSpline(&_lineCom->spline());
    Object()->SetPosition(_lineCom->spline().PointAt(0));
    Object()->LookAt(_lineCom->spline().PointAt(1));
    Ride();
}

void LegoRainbowLineItemCom::RemoveVisitor() {
    Routines::StopAllOf(*this);
    if (Ref<VisitorCom> rider = std::exchange(_visitorCom, {})) _lineCom->Slide().LetOff(*rider);
}

// The raft appears at the top, and starts when its rider sits on it.
Routine LegoRainbowLineItemCom::Ride() {
    constexpr float Speed = 40;
    Tweens::KillAll(Object());
    Object()->SetLocalScale(Vector3(0));
    Tweens::Scale(Object(), 1, GrowSeconds).SetEase(Ease::OutBack);
    co_await Seconds(GrowSeconds);
    if (!_visitorCom) co_return;
    _visitorCom->TriggerAnimation("Customer_Sit_Animation");
    _visitorCom->Hop(*Object(), {0, -0.4f, 0});
    co_await Seconds(VisitorCom::HopTime);
    _casesSplineCtrl->SetSpeed(Speed);
    auto isAt = [this](float distance) { return _casesSplineCtrl->Position() >= distance; };
    co_await Until([isAt, this] { return isAt(_lineCom->visitorFallPos()); });
    if (GameObject* splash = Mgr::effectMgr()->CreateEffect("RainbowWaterSplash", Object()->Position(), true, 3)) {
        splash->SetAngles({-90, 0, 0});
        splash->SetLocalScale(Vector3(5));
    }
    co_await Until([isAt, end = _lineCom->spline().Length() - 0.1f] { return isAt(end); });
    co_await Swim();
    RemoveVisitor();
}

// The visitor swims along the pool. Start and speed are random, so that visitors don't swim in step.
Routine LegoRainbowLineItemCom::Swim() {
    constexpr float minHeight = 4.4f, maxHeight = 6.2f, heightChangeTime = 0.5f, Sinks = 0.2f;
    if (!_visitorCom) co_return;
    GameObject* who = _visitorCom->Object();
    Vector3 from = who->Position();
    Quaternion turn = who->Rotation();
    who->SetParent(_lineCom->Slide().Object()->Parent(), false);
    who->SetPosition(from);
    who->SetRotation(turn);
    Tweens::Move(who, {from.x, minHeight, from.z}, Sinks);
    Tweens::Rotate(who, {20, 90, 0}, Sinks);
    _visitorCom->TriggerAnimation("Swim");
    Tweens::Scale(Object(), 0, GrowSeconds);  // the empty raft disappears until its next ride
    Random& random = Random::Shared();
    float seconds = random.Range(4.0f, 5.0f), fall = _lineCom->visitorFallPos(), moveDistance = fall > 60 ? 14.0f : fall > 40 ? 18.0f : 20.0f;
    co_await Seconds(random.Range(0.2f, 0.8f));
    for (float time = 0; time < seconds && _visitorCom; time += Clock::Delta()) {
        who->SetPosition({from.x + moveDistance * time / seconds, Math::Lerp(minHeight, maxHeight, std::min(time / heightChangeTime, 1.0f)), from.z});
        co_await NextFrame();
    }
}
