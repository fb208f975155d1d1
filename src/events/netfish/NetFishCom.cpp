#include "events/netfish/NetFishCom.h"

#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/physics/Collider.h"
#include "engine/text/Unicode.h"

FIELDS_OF(NetFishCom, NetFishBaseCom, fishAnimation)
FIELDS_OF(NetFishPearlCom, NetFishCom, meshes)

NetFishCom& NetFishCom::CopyOf(const std::vector<Ref<NetFishCom>>& patterns, const NetFishingFishModel& species) {
    for (const auto& pattern : patterns)
        if (Unicode::ToLower(pattern->Name()) == Unicode::ToLower(species.Name())) return *pattern->Object()->Clone(pattern->Object()->Parent())->Get<NetFishCom>();
    throw std::out_of_range("the scene has no pattern for the fish " + species.Name());
}

void NetFishCom::Initialize(const NetFishingFishModel& fishModel) { _fishModel = &fishModel; }

float NetFishCom::SecondsFrom(float offset, float lineX, float speed) {
    return (PathValue - offset) * PathValue / (speed * BaseSpeed * PathValue - lineX);
}

void NetFishCom::Play(float offset, float lineX) {
    float seconds = SecondsFrom(offset, lineX, OriginalSpeed() * _rewardSpeed);
    move_ = Tweens::Move(Object(), {PathValue, 0, 0}, seconds, Tweens::X).SetEase(Ease::Linear).OnComplete({this, [this] { OnMoveOver(*this); }});
}

void NetFishCom::Fly(std::vector<Vector3> way, float seconds, Callback<void()> onArrival) {
    move_ = Tweens::Path(Object(), std::move(way), seconds).SetEase(Ease::OutQuart).OnComplete(std::move(onArrival));
}

void NetFishCom::Pause(bool state) {
    if (state) move_.Pause();
    else move_.Resume();
    if (fishAnimation) fishAnimation->SetSpeed(state ? 0 : 1);
}

void NetFishCom::Reset() {
    _caught = false;
    move_.Kill();
    Object()->SetActive(false);
}

void NetFishCom::OnCaught() {
    Tweens::KillAll(Object());
    _caught = true;
}

void NetFishCom::OnTriggerEnter(Collider& other) {
    if (_caught || other.Name() != "NetTrigger") return;
    OnCaught();
    onTriggerEnter(*this);
}

NetFishCom* UnusedFish::Take(const NetFishingFishModel& species) {
    auto& resting = bySpecies_[species.Id()];
    if (resting.empty()) return nullptr;
    NetFishCom* fish = resting.front();
    resting.pop_front();
    return fish;
}

// ---------------------------------------------------------------- pearls
void NetFishPearlCom::Initialize(const NetFishingFishModel& fishModel) {
    NetFishCom::Initialize(fishModel);
    int chosen = Random::Shared().Range(0, int(meshes.size()));
    for (int i = 0; i < int(meshes.size()); ++i) meshes[size_t(i)]->SetActive(i == chosen);
}

void NetFishPearlCom::Play(float offset, float lineX) {
    constexpr float Height = 0.5f;
    NetFishCom::Play(offset, lineX);
    Vector3 up = Object()->LocalPosition() + Vector3(0, Height, 0);
    bob_ = Tweens::LocalMove(Object(), up, 2, Tweens::Y).SetEase(Ease::Linear).SetLoops(-1, Loop::Yoyo);
}

void NetFishPearlCom::Pause(bool state) {
    NetFishCom::Pause(state);
    if (state) bob_.Pause();
    else bob_.Resume();
}

void NetFishPearlCom::OnDisable() {
    NetFishCom::OnDisable();
    bob_.Kill();
}
