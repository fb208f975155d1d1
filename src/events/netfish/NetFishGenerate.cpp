#include "events/netfish/NetFishGenerate.h"

#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/time/Clock.h"
#include "events/netfish/NetFishModel.h"

FIELDS_OF(NetFishGenerate, Component, originalFishList, generatePoints)

float NetFishGenerate::InitialPositionX() const { return generatePoints->Position().x; }

void NetFishGenerate::Initialize(Callback<void(NetFishCom&)> onCaught) {
    constexpr float Apart = 7;
    onCaught_ = std::move(onCaught);
    for (int i = 0; i < InitialFishCount; ++i) GenerateFish(NetFishModel::Inst().GetFishModel(), InitialPositionX() + Apart * float(i));
}

NetFishCom& NetFishGenerate::GetFish(const NetFishingFishModel& fishModel) {
    if (NetFishCom* known = _recycledFish.Take(fishModel)) return *known;
    NetFishCom& fish = NetFishCom::CopyOf(originalFishList, fishModel);
    fish.OnMoveOver.Add({this, &NetFishGenerate::OnFishMoveEnd});
    fish.onTriggerEnter.Add(onCaught_);
    return fish;
}

void NetFishGenerate::GenerateFish(const NetFishingFishModel& fishModel, float initialX) {
    NetFishCom& fish = GetFish(fishModel);
    fish.Object()->SetActive(true);
    fish.Initialize(fishModel);
    fish.Object()->SetPosition(GetGeneratePosition(initialX));
    fish.SetSpeed(std::max(1.0f, _idleStateSpeed));
    fish.Play(initialX, InitialPositionX());
    _usingFish.push_back(&fish);
}

Vector3 NetFishGenerate::GetGeneratePosition(float initialX) const {
    Vector3 line = generatePoints->Position();
    float up = Random::Shared().Range(-0.8f, 0.8f), aside = Random::Shared().Range(-1.7f, 1.7f);
    return {initialX, line.y + up, line.z + aside};
}

void NetFishGenerate::Update() {
    if (_pause || !onCaught_) return;
    _fishGenerateGap.Step(Clock::Delta() * NetFishModel::Inst().GetFishGenerateSpeed() * _idleStateSpeed);
    if (!_fishGenerateGap.IsFinish()) return;
    _fishGenerateGap.Reset();
    GenerateFish(NetFishModel::Inst().GetFishModel(), InitialPositionX());
}

// Wide windows show both ends of the path. So let the fish grow at its beginning and shrink at its end.
void NetFishGenerate::LateUpdate() {
    constexpr float Grows = 10;  // metres, for which a fish needs one to two seconds
    for (NetFishCom* fish : _usingFish) {
        const float x = fish->Object()->Position().x, toEnd = std::min(x - InitialPositionX(), NetFishCom::PathValue - x);
        fish->Object()->SetLocalScale(Vector3(Math::Clamp01(toEnd / Grows)));
    }
}

// A new state affects only new fish: those already swimming keep their speed.
void NetFishGenerate::OnGameStateChanged(State state) {
    if (state == State::Idle) _idleStateSpeed = 0.33f;
    if (state == State::Playing) _idleStateSpeed = 1;
    if (state == State::Reward) _idleStateSpeed = 2;
}

void NetFishGenerate::Pause(bool pause) {
    _pause = pause;
    for (NetFishCom* fish : _usingFish) fish->Pause(pause);
}

void NetFishGenerate::OnFishMoveEnd(NetFishCom& fish) {
    fish.Reset();
    std::erase(_usingFish, &fish);
    _recycledFish.Put(fish);
}
