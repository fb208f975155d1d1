#include "events/christmas/ChristmasVisitorManager.h"

#include "core/ExpansionMethod.h"
#include "engine/data/Fields.h"
#include "engine/nav/NavAgent.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "events/christmas/ChristmasModel.h"
#include "models/DataStatic.h"
#include "world/presentation/EmojiCom.h"

FIELDS_OF(ChristmasVisitorCom, WorkerBaseCom)
FIELDS_OF(ChristmasVisitorManager, Component)

// ---------------------------------------------------------------- a guest
struct ChristmasVisitorCom::ChristmasVisitorState : BaseState {
    ChristmasVisitorState(ChristmasVisitorCom& who, Vector3 door, std::vector<Vector3> sights) : who_(who), door_(door), sights_(std::move(sights)) {}
    void Enter() override { Run(); }
    void Execute() override {}
    void Exit() override {}

private:
    Routine Run() {
        constexpr float Looks = 3;
        auto* mood = who_.Object()->Get<EmojiCom>();
        for (Vector3 sight : sights_) {
            if (mood) mood->PlayRandomEmoji();
            co_await who_.Walk(sight);
            co_await Seconds(Looks);
        }
        co_await who_.Walk(door_);
        who_.isOut_ = false;
        who_.Object()->SetActive(false);
    }
    ChristmasVisitorCom& who_;
    Vector3 door_;
    std::vector<Vector3> sights_;
};

void ChristmasVisitorCom::SetOff(Vector3 door, std::vector<Vector3> sights) {
    constexpr int Looks = 9;
    isOut_ = true;
    Object()->SetActive(true);
    ChangeCurrentCharacter(fmt::format("winter_guest_{:02}", Random::Shared().Range(1, Looks + 1)));
    GetAgent()->Warp(door);
    ChangeState(std::make_shared<ChristmasVisitorState>(*this, door, std::move(sights)));
}

// ---------------------------------------------------------------- all of them
void ChristmasVisitorManager::Update() {
    constexpr float SoonerPerBoard = 3.5f;
    if (DataStatic::isSceneChange()) return;
    next_.Step(Clock::Delta());
    if (next_.CurrentTime() + SoonerPerBoard * float(ChristmasModel::Inst().GetBingoMapFinish()) < next_.MaxTime()) return;
    next_.Reset();
    SendOut();
}

ChristmasVisitorCom* ChristmasVisitorManager::GetFreeWorker() {
    std::vector<ChristmasVisitorCom*> free;
    for (const auto& visitor : visitors_)
        if (visitor && visitor->IsFree()) free.push_back(visitor.Get());
    if (!free.empty()) return ExpansionMethod::GetRandomElement(free);
    auto* visitor = Need<ChristmasVisitorCom>(Need<GameObject>(Object(), "Visitor")->Clone(Object()));
    visitor->Object()->SetActive(true);
    visitor->Init(int(visitors_.size()));
    visitors_.emplace_back(visitor);
    return visitor;
}

// Who draws the same sight twice sees only that one.
void ChristmasVisitorManager::SendOut() {
    const GameObject* all = Need<GameObject>(Object(), "Idle");
    auto any = [all] { return all->Child(Random::Shared().Range(0, all->ChildCount()))->Position(); };
    for (const GameObject* door : Need<GameObject>(Object(), "Start")->Children()) {
        std::vector<Vector3> sights{any(), any()};
        if (sights[0] == sights[1]) sights.pop_back();
        GetFreeWorker()->SetOff(door->Position(), std::move(sights));
    }
}
