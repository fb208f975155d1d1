#include "world/market/restaurant/RestaurantCarriageCom.h"

#include "core/components/GridLayoutGroup3DCom.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/nav/NavAgent.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "engine/tween/Hop.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/market/restaurant/RestaurantManagerCom.h"
#include "world/market/restaurant/RestaurantRawBeltCom.h"

FIELDS_OF(RestaurantCarriageCom, Component, horse_, cart_, road_)

void RestaurantCarriageCom::Init(RestaurantRawBeltCom& belt, RestaurantManagerCom& restaurant) {
    if (belt_) return;
    belt_ = &belt;
    restaurant_ = &restaurant;
    home_ = horse_->Position();
    if (IsActiveAndEnabled()) Work();
}
void RestaurantCarriageCom::OnEnable() {
    if (belt_) Work();
}

// ---------------------------------------------------------------- rounds
static constexpr float BoxHop = 0.35f, BoxGap = 0.08f;  // seconds for the hop of a box, and between the starts of two hops

Routine RestaurantCarriageCom::Work() {
    constexpr float LookEvery = 2;
    constexpr Vector3 Beside{-3.5f, 0, 0};
    for (float wait = LookEvery;;) {
        co_await Seconds(std::exchange(wait, LookEvery));
        if (belt_->IsOutsideHeapEmpty()) continue;
        co_await Drive(belt_->Heap().Object()->Position() + Beside);
        Load();
        const float loading = BoxHop + BoxGap * float(load_.size());
        co_await Seconds(loading);
        ChildList road = road_->Children();
        for (size_t i = 0; i < road.size(); ++i) co_await Drive(road[i]->Position());
        co_await Drive(restaurant_->OutsideBoxPosition());
        PutBox();
        co_await Seconds(loading);
        for (size_t i = road.size(); i-- > 0;) co_await Drive(road[i]->Position());
        co_await Drive(home_);
        wait = std::max(wait - loading, 0.0f);
    }
}

Routine RestaurantCarriageCom::Drive(Vector3 place) {
    constexpr float PaceOfClip = 3.3f;
    auto* legs = Need<NavAgent>(horse_.Get());
    auto* clips = Need<ClipPlayer>(horse_.Get());
    float pace = DataStatic::player()->GetRestaurantCarrySpeed();
    if (pace > 0) legs->SetSpeed(legs->Speed() / std::exchange(pace_, pace) * pace);
    clips->Play("walk", legs->Speed() / PaceOfClip, 0.2f);
    co_await legs->Walk(place);
    clips->Play("idle", 1, 0.2f);
}

// The cart follows behind the horse, so it cuts corners.
void RestaurantCarriageCom::LateUpdate() {
    constexpr float Shaft = 2.9f, Swing = 4;
    cart_->SetRotation(glm::slerp(cart_->Rotation(), horse_->Rotation(), 1 - std::exp(-Swing * Clock::Delta())));
    cart_->SetPosition(horse_->Position() - cart_->Forward() * Shaft);
}

// ---------------------------------------------------------------- boxes
// Moves a box onto the cart or off it; `turn` delays it, so that the boxes hop one after the other.
static void Hop(GameObject* box, const WorldPose& from, int turn) {
    constexpr float High = 0.8f;
    Tweens::Hop(box, from, High, BoxHop).SetDelay(BoxGap * float(turn));
}

// Boxes on the cart are already saved as the restaurant's. If the game ends now, they are outside the restaurant at the next start.
void RestaurantCarriageCom::Load() {
    ChildList boxes = belt_->Heap().Object()->Children();
    for (size_t i = boxes.size(); i-- > 0;) {
        GameObject* box = boxes[i];
        WorldPose lay = WorldPose::Of(*box);
        box->SetParent(Need<GameObject>(cart_.Get(), "Bed"));
        box->SetLocalPosition({0, 0.3f + 0.91f * float(load_.size()), 0.1f});
        box->SetLocalAngles({0, 0, 0});
        Hop(box, lay, int(load_.size()));
        load_.push_back(box);
    }
    DataStatic::player()->GetRestaurantModel()->AddBoxToRastaurantOutside(int(load_.size()));
}

void RestaurantCarriageCom::PutBox() {
    for (int turn = 0; !load_.empty(); load_.pop_back())
        if (GameObject* box = load_.back().Get()) {
            WorldPose lay = WorldPose::Of(*box);
            if (restaurant_->AddACaseToOutsideHeap(box)) Hop(box, lay, turn++);
        }
}
