#include "events/park/LegoRainbowMachineCom.h"

#include "core/ExpansionMethod.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/nav/Spline.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "events/shared/VisitorCom.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"

FIELDS_OF(LegoRainbowMachineCom, LegoMachineBaseCom)

void LegoRainbowMachineCom::OnAppearanceChanged(int level) {
    constexpr float Falls[] = {0, 34.7f, 48.5f, 66.5f};  // how far down the way the water is
    ++look_;
    for (Ref<VisitorCom>& rider : std::exchange(riders_, {}))
        if (rider) LetOff(*rider);
    ShowLook(level);
    fall_ = Falls[std::clamp(level, 0, 3)];
    lanes_.clear();
    if (GameObject* look = Look(level))
        for (GameObject* line : look->Children())
            if (line->Name().starts_with("Line")) lanes_.push_back({line});
}

void LegoRainbowMachineCom::AddVisitorToQueue(VisitorCom& visitor) {
    queue_.emplace_back(&visitor);
    visitor.SetPause(true);
}

void LegoRainbowMachineCom::Update() {
    constexpr float Every = 0.2f;
    sent_ += Clock::Delta();
    if (queue_.empty() || lanes_.empty() || sent_ < Every) return;
    sent_ = 0;
    while (!queue_.empty()) {
        Ref<VisitorCom> rider = queue_.back();
        queue_.pop_back();
        if (!rider) continue;
        int fewest = std::min_element(lanes_.begin(), lanes_.end(), [](const Lane& a, const Lane& b) { return a.riders < b.riders; })->riders;
        std::vector<size_t> free;
        for (size_t i = 0; i < lanes_.size(); ++i)
            if (lanes_[i].riders == fewest) free.push_back(i);
        size_t lane = ExpansionMethod::GetRandomElement(free);
        ++lanes_[lane].riders;
        riders_.push_back(rider);
        Slide(rider, lane);
    }
}

GameObject* LegoRainbowMachineCom::Ring(GameObject& line) {
    GameObject* original = Need<GameObject>(&line, "Cube");
    for (GameObject* ring : line.Children())
        if (ring != original && ring->Name() == "Ring" && !ring->ActiveSelf()) return ring;
    GameObject* ring = original->Clone(&line);
    ring->SetName("Ring");
    auto* follower = ring->Add<Follower>();
    follower->SetLoops(false);
    return ring;
}

Routine LegoRainbowMachineCom::Slide(Ref<VisitorCom> rider, size_t lane) {
    constexpr float Speed = 40, PoolBottom = 4.4f, Surface = 6.2f, Rising = 0.5f;
    int look = look_;
    Ref<GameObject> ring = Ring(*lanes_[lane].line);
    GameObject* who = rider->Object();
    ring->SetActive(true);
    rider->TriggerAnimation("Customer_Sit_Animation");
    who->SetParent(ring.Get(), false);
    who->SetLocalPosition({0, -0.4f, 0});
    who->SetLocalAngles({0, 0, 0});
    Ref<Follower> way = ring->Get<Follower>();
    way->SetWay(Need<Spline>(lanes_[lane].line.Get(), "Way"));
    way->SetSpeed(Speed);
    auto isThere = [this, &way, &look](float distance) { return look != look_ || !way || way->Position() >= distance; };
    float length = way->Way()->Length();
    co_await Until([&isThere, this] { return isThere(fall_); });
    if (look != look_) co_return;
    if (GameObject* splash = Mgr::effectMgr()->CreateEffect("RainbowWaterSplash", ring->Position(), true, 3)) splash->SetLocalScale(Vector3(5));
    co_await Until([&isThere, &length] { return isThere(length - 0.1f); });
    if (look != look_ || !rider) co_return;

    // He swims along the pool, a little apart from the others.
    Vector3 from = who->Position();
    who->SetParent(Object()->Parent(), false);
    who->SetAngles({20, 90, 0});
    rider->TriggerAnimation("Swim");
    ring->SetActive(false);
    Random& chance = Random::Shared();
    float seconds = chance.Range(4.0f, 5.0f), distance = fall_ > 60 ? 14.0f : fall_ > 40 ? 18.0f : 20.0f;
    who->SetPosition({from.x, PoolBottom, from.z});
    co_await Seconds(chance.Range(0.2f, 0.8f));
    for (float time = 0; time < seconds && look == look_ && rider; time += Clock::Delta()) {
        who->SetPosition({from.x + distance * time / seconds, Math::Lerp(PoolBottom, Surface, std::min(time / Rising, 1.0f)), from.z});
        co_await NextFrame();
    }
    if (look != look_) co_return;
    --lanes_[lane].riders;
    std::erase_if(riders_, [&rider](const Ref<VisitorCom>& other) { return !other || other == rider; });
    if (rider) LetOff(*rider);
}
