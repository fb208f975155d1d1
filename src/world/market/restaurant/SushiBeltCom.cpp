#include "world/market/restaurant/SushiBeltCom.h"

#include "data/records/ChapterInfo.h"
#include "engine/data/Fields.h"
#include "engine/nav/Spline.h"
#include "engine/render/Model.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "world/market/restaurant/RestaurantManagerCom.h"
#include "world/production/ArtNames.h"

FIELDS_OF(SushiBeltCom, SlotBelt, speedFactor_)
FIELDS_OF(SushiCom, CasesCom)

void SushiBeltCom::Init() {
    constexpr float Speed = 1.7f;
    speed_ = Speed * speedFactor_;
    SlotBelt::Init();
}
std::vector<EmptyCaseInfo> SushiBeltCom::SavedCases() { return {}; }
float SushiBeltCom::PlaceOf(const GameObject& thing) const { return Way()->NearestTo(thing.Position()); }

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
}

void SushiCom::WaitToSushiBelt(SushiBeltCom& belt, float place) { WaitEnterBelt(&belt, place, false, 0.4f, false); }

void SushiCom::OnReachEnd() {
    LeaveSlot();
    RestaurantManagerCom::ReleaseSushi(this);
}
