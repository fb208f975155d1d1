#include "world/market/restaurant/RestaurantRawMachineCom.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/nav/Spline.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "models/interfaces/ITutorials.h"
#include "world/market/restaurant/RestaurantRawBeltCom.h"
#include "world/market/restaurant/WharfHandleMachineCom.h"
#include "world/production/WharfCom.h"

FIELDS_OF(RestaurantRawMachineCom, Component)

// Metres: the cable's length at rest, the hook's height relative to the rail, and a box's height relative to the hook.
static constexpr float Cable = 0.5f, Hook = -2.02f, BoxBelowHook = -1.3f;

void RestaurantRawMachineCom::Init(RestaurantRawBeltCom& belt, WharfCom& wharf, float takes, float puts, float before) {
    belt_ = &belt;
    wharf_ = &wharf;
    takes_ = takes;
    puts_ = puts;
    PlaceOnRail(takes - before);
    EvtDispatcher::AddListener(Events::OnWharfUnlock, {this, &RestaurantRawMachineCom::ShowLook});
    ShowLook();
    if (IsActiveAndEnabled()) Work();
}

void RestaurantRawMachineCom::OnEnable() {
    if (belt_) Work();
}

void RestaurantRawMachineCom::ShowLook() { Need<GameObject>(Object(), "Look")->SetActive(wharf_->IsUnlocked()); }
GameObject* RestaurantRawMachineCom::GetBoxTrans() const { return box_ ? box_.Get() : Object(); }

// ---------------------------------------------------------------- rounds
Routine RestaurantRawMachineCom::Work() {
    for (;;) {
        co_await Ride(takes_);
        co_await PlayPutOnAnim();
        co_await Ride(puts_);
        co_await PlayPutDownAnim();
    }
}

Routine RestaurantRawMachineCom::PlayPutOnAnim() {
    Lower(wharf_->PackingStation()->RackPosition().y);
    co_await Seconds(HookTime);
    Take();
    Lower(Object()->Position().y + Hook + BoxBelowHook);
    co_await Seconds(HookTime);
}

Routine RestaurantRawMachineCom::PlayPutDownAnim() {
    Lower(box_ ? belt_->Landing().y : Object()->Position().y + Hook + BoxBelowHook);
    co_await Seconds(HookTime);
    if (box_) belt_->Carry(box_.Get());
    box_.Clear();
    Lower(Object()->Position().y + Hook + BoxBelowHook);
}

Routine RestaurantRawMachineCom::Ride(float place) {
    float length = belt_->Rail().Length(), way = std::fmod(place - railPosition_ + length, length);
    Tweens::Number(railPosition_, railPosition_ + way, way / Speed, {this, &RestaurantRawMachineCom::PlaceOnRail}).SetEase(Ease::Linear);
    co_await Seconds(way / Speed);
}

void RestaurantRawMachineCom::PlaceOnRail(float place) {
    const Spline& rail = belt_->Rail();
    railPosition_ = std::fmod(place + rail.Length(), rail.Length());
    Object()->SetPosition(rail.PointAt(railPosition_));
    Object()->SetRotation(Math::LookRotation(rail.DirectionAt(railPosition_)));
}

// ---------------------------------------------------------------- hook
// Moves the hook so that a box on it is at this height.
void RestaurantRawMachineCom::Lower(float height) {
    float down = Object()->Position().y + Hook + BoxBelowHook - height;
    Tweens::Scale(Need<GameObject>(Object(), "Look/Wire"), {1, 1 + down / Cable, 1}, HookTime);
    Tweens::LocalMove(Need<GameObject>(Object(), "Look/Hook"), {0, Hook - down, 0}, HookTime);
}

void RestaurantRawMachineCom::Take() {
    box_ = wharf_->PackingStation()->TakeBox();
    if (!box_) return;
    box_->SetParent(Need<GameObject>(Object(), "Look/Hook"));
    Tweens::LocalMove(box_.Get(), {0, BoxBelowHook, 0}, HookTime / 2);
    Tweens::LocalRotate(box_.Get(), {0, 0, 0}, HookTime);
    if (!Service<ITutorials>().HasFinishResantTutorial()) EvtDispatcher::Trigger(Events::OnRestaurantPreBoxPut);
}
