#include "world/presentation/SeaFish.h"

#include "core/EvtDispatcher.h"
#include "core/OrrinExtension.h"
#include "core/TimeUtils.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"

FIELDS_OF(RandomFastMoveItemCom, Component)
FIELDS_OF(RandomFastMove, Component, radius)

// ---------------------------------------------------------------- one fish
void RandomFastMoveItemCom::Init(const std::vector<Vector3>& workerArea) {
    min_ = Vector2(1e6f);
    max_ = Vector2(-1e6f);
    for (Vector3 corner : workerArea) {
        min_ = glm::min(min_, Vector2(corner.x, corner.z));
        max_ = glm::max(max_, Vector2(corner.x, corner.z));
    }
    posY = Object()->Position().y;
    Object()->SetActive(false);
    speed = Random::Shared().Range(1.0f, 3.0f);
    MaxMoveTime = Random::Shared().Range(7, 12);
}

Vector3 RandomFastMoveItemCom::RandomPosition(float height) const {
    float x = Random::Shared().Range(min_.x, max_.x), z = Random::Shared().Range(min_.y, max_.y);
    return {x, height, z};
}

void RandomFastMoveItemCom::Swim(Vector3 goal, float delay, Callback<void()> onArrival) {
    float seconds = std::max(OrrinExtension::DistanceXZ(Object()->Position(), goal) / speed, 0.1f);
    Tweens::Path(Object(), {goal}, seconds, {.curved = false, .orientToPath = true}).SetEase(Ease::Linear).SetDelay(delay).OnComplete(std::move(onArrival));
}

void RandomFastMoveItemCom::MoveArea() {
    constexpr float Deep = 3;
    bool isLast = ++CurMoveTime >= MaxMoveTime;
    Vector3 goal = RandomPosition(isLast ? posY - Deep : posY + Random::Shared().Range(-0.5f, 0.5f));
    auto swim = [this, goal, isLast] { Swim(goal, isLast ? 0 : 0.1f, {this, isLast ? &RandomFastMoveItemCom::Dive : &RandomFastMoveItemCom::MoveArea}); };
    if (CurMoveTime == 1) {  // a fish that comes up faces its first goal immediately
        Object()->LookAt(goal);
        return swim();
    }
    Tweens::LookAt(Object(), goal, 0.2f).SetEase(Ease::Linear).OnComplete({this, swim});
}

void RandomFastMoveItemCom::Dive() {
    EvtDispatcher::Trigger(Events::OnSeaFishMoveEnd, {this});
    Object()->Destroy();
}

void RandomFastMoveItemCom::OnClick(Vector3 pos) {
    constexpr float Far = 3;
    Tweens::KillAll(Object());
    Vector3 away = Object()->Position() - pos;
    away.y = 0;
    float length = glm::length(away);
    away = length > 1e-5f ? away / length : Vector3(0);
    if (length > 1e-5f) Tweens::LookAt(Object(), Object()->Position() + away, 0.15f);
    Tweens::Move(Object(), away * Far, 1).SetRelative().SetEase(Ease::OutQuint).OnComplete({this, &RandomFastMoveItemCom::MoveArea});
}

// ---------------------------------------------------------------- all fish
void RandomFastMove::Start() {
    EvtDispatcher::AddListener(Events::OnSeaFishMoveEnd, {this, &RandomFastMove::OnSeaFishMoveEnd});
    for (GameObject* area : Object()->Children()) {
        for (int i = 0; i < std::min(area->ChildCount(), 4); ++i) workerArea.push_back(area->Child(i)->Position());
        for (auto* fish : area->GetAllInChildren<RandomFastMoveItemCom>(true)) {
            fish->Init(workerArea);
            templates_.emplace_back(fish);
        }
    }
    lastOneSecCheckTime = TimeUtils::GetGameTime();
    Release();
}

void RandomFastMove::Update() {
    if (TimeUtils::GetGameTime() - lastOneSecCheckTime <= oneSecCheckGap) return;
    lastOneSecCheckTime = TimeUtils::GetGameTime();
    Release();
}

void RandomFastMove::Release() {
    constexpr int Crowd = 36, Many = 21;
    Random& random = Random::Shared();
    oneSecCheckGap = float(random.Range(30, 50));
    if (templates_.empty() || int(items.size()) > Crowd) return;
    int count = random.Range(3, int(items.size()) < Many ? 9 : 6);
    for (int i = 0; i < count; ++i) {
        GameObject* kind = templates_[size_t(random.Range(0, int(templates_.size())))]->Object();
        auto* fish = kind->Clone(kind->Parent())->Get<RandomFastMoveItemCom>();
        fish->Init(workerArea);
        fish->Object()->SetPosition(fish->Object()->Position() - Vector3(0, 1, 0));
        fish->Object()->SetActive(true);
        fish->MoveArea();
        items.emplace_back(fish);
    }
}

// [fish]
void RandomFastMove::OnSeaFishMoveEnd(const EventArgs& args) {
    auto* gone = args.Get<RandomFastMoveItemCom*>(0);
    std::erase_if(items, [gone](const auto& fish) { return !fish || fish == gone; });
}

void RandomFastMove::OnClick(Vector3 pos) {
    Mgr::effectMgr()->CreateEffect("JumpFishStart", pos, true, 2);
    for (const auto& fish : items)
        if (fish && OrrinExtension::DistanceXZ(fish->Object()->Position(), pos) <= radius) fish->OnClick(pos);
}
