#include "world/market/restaurant/SushiBeltCom.h"

#include "data/records/ChapterInfo.h"
#include "engine/data/Fields.h"
#include "engine/nav/Spline.h"
#include "engine/render/Model.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "engine/tween/Hop.h"
#include "world/market/restaurant/RestaurantManagerCom.h"
#include "world/production/ArtNames.h"
#include "world/production/EmptyCasesCom.h"

FIELDS_OF(SushiBeltCom, SlotBelt, speedFactor_)
FIELDS_OF(SushiCom, CasesCom)

void SushiBeltCom::Init() {
    constexpr float Speed = 1.7f;
    speed_ = Speed * speedFactor_;
    SlotBelt::Init();
}
std::vector<EmptyCaseInfo> SushiBeltCom::SavedCases() { return {}; }
float SushiBeltCom::PositionOf(const GameObject& thing) const { return GetSpline()->NearestTo(thing.Position()); }

// ---------------------------------------------------------------- empty plates
void SushiBeltCom::TakeBack(SushiCom& plate, float place) { Carry(&plate, place); }

// Whether this position is about halfway between two slots and free of other empty plates.
bool SushiBeltCom::IsGap(float place) const {
    constexpr float Room = 0.15f, Size = 0.9f;
    float pitch = GetSpline()->Length() / float(Slots().size());
    bool isBetween = std::ranges::all_of(Slots(), [&](const auto& slot) { return std::abs(slot->Position() - place) > pitch / 2 - Room; });
    return isBetween && std::ranges::none_of(returning_, [&](float other) { return std::abs(other - place) < Size; });
}

Routine SushiBeltCom::Carry(Ref<SushiCom> plate, float place) {
    constexpr float Push = 0.25f;
    while (!IsGap(place)) co_await NextFrame();
    if (!plate) co_return;
    GameObject* object = plate->Object();
    Vector3 aside = object->Position() - GetSpline()->PointAt(place);
    object->SetParent(Object());
    auto now = returning_.insert(returning_.end(), place);
    for (float time = 0; plate && place < GetSpline()->Length(); co_await NextFrame()) {
        *now = place += speed_ * Clock::Delta();
        time += Clock::Delta();
        object->SetPosition(GetSpline()->PointAt(place) + aside * std::max(1 - time / Push, 0.0f));
    }
    returning_.erase(now);
    if (plate) RestaurantManagerCom::ReleaseSushi(plate.Get());
}

void SushiBeltCom::Update() {
    SlotBelt::Update();
    auto* look = Object()->Get<Model>();
    if (look && IsInit()) look->SetTextureOffset({0, std::fmod(look->TextureOffset().y + speed_ * Clock::Delta(), 1000.0f)});
}

// ---------------------------------------------------------------- dishes
void SushiCom::Set(SeafoodType type, int level) {
    seafoodType_ = type;
    level_ = level;
    Need<Model>(Object(), "Dish")->SetModel("dish_" + ArtName(type));
    Need<GameObject>(Object(), "Flag")->SetActive(level > 0);
    Need<GameObject>(Object(), "Bite")->SetActive(false);
}

void SushiCom::WaitToSushiBelt(SushiBeltCom& belt, float place) {
    constexpr float Takes = 0.4f;
    WaitEnterBelt(&belt, place, false, Takes, false, {this, [this] {
                                                          WorldPose was = WorldPose::Of(*Object());
                                                          Object()->SetLocalPosition({0, 0, 0});
                                                          Object()->SetLocalAngles({0, 90, 0});
                                                          Tweens::Hop(Object(), was, 0.2f, Takes);
                                                      }});
}

void SushiCom::ShowEaten(float left) {
    constexpr float Takes = 0.15f;
    std::string kind = ArtName(seafoodType_);
    auto* bite = Need<Model>(Object(), "Bite");
    if (!bite->Object()->ActiveSelf()) {
        Need<Model>(Object(), "Dish")->SetModel("plate_" + kind);
        bite->SetModel("bite_" + kind);
        bite->Object()->SetLocalScale(Vector3(1));
        bite->Object()->SetActive(true);
    }
    Tweens::Scale(bite->Object(), left, Takes);
    if (left == 0) Need<GameObject>(Object(), "Flag")->SetActive(false);
}

void SushiCom::OnReachEnd() {
    LeaveSlot();
    RestaurantManagerCom::ReleaseSushi(this);
}
