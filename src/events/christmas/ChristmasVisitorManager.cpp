// Visitors who walk around the village. At intervals one comes out of each door, looks at one or two sights and goes home. The more the
// tree has grown, the shorter the intervals.
#include "core/ExpansionMethod.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "events/christmas/ChristmasModel.h"
#include "events/shared/VisitorCom.h"
#include "events/shared/VisitorManager.h"
#include "models/DataStatic.h"
#include "world/logistics/UncrowdedPosition.h"

class ChristmasVisitorManager : public Component, public IVisitorRegister {
    REFLECTED
public:
    VisitorCom* GetFreeWorker();                             // a random visitor who is at home, or a new one
    Vector3 GetVisitorData() const;                          // position of a random sight
    void Register(VisitorCom& visitor, int index) override;  // removes the visitor from those at home
    void Unregister(VisitorCom& visitor) override;           // adds the visitor to those at home, and ends the visit
    void Update() override;

private:
    static float TimerReduce();
    void SendOut();
    std::vector<Ref<VisitorCom>> freeWorkerList_;
    TimeCounter workerTimer_{33.5f, 0};
};
FIELDS_OF(ChristmasVisitorManager, Component)

namespace {
struct ChristmasVisitorState : BaseState {
    ChristmasVisitorState(VisitorCom& worker, ChristmasVisitorManager& village, const GameObject& door)
        : worker_(worker), village_(village), door_(door.Position()), inside_(door_ - door.Forward() * IndoorDistance) {}
    void Enter() override { Run(); }
    void Execute() override {}
    void Exit() override {}

private:
    static constexpr int MaxStage = 2;
    static constexpr float LookSeconds = 3, IndoorDistance = 1.4f;
    // If both random sights are the same, the visitor looks at it only once.
    Routine Run() {
        Routine out = worker_.ComeOut(inside_);
        co_await out;
        Vector3 seen = door_;
        for (int stage = 0; stage < MaxStage; ++stage) {
            Vector3 sight = village_.GetVisitorData();
            if (sight == seen) continue;
            seen = sight;
            worker_.PlayRandomEmoji();
            co_await worker_.Walk(PositionNear(sight));
            co_await Seconds(LookSeconds);
        }
        Routine in = worker_.GoIn(door_, inside_);
        co_await in;
        village_.Unregister(worker_);
    }
    VisitorCom& worker_;
    ChristmasVisitorManager& village_;
    Vector3 door_, inside_;
};
}  // namespace

// ---------------------------------------------------------------- visitors at home
VisitorCom* ChristmasVisitorManager::GetFreeWorker() {
    if (!freeWorkerList_.empty()) return ExpansionMethod::GetRandomElement(freeWorkerList_).Get();
    GameObject* visitor = Need<GameObject>(Object(), "Visitor")->Clone(Object());
    visitor->SetActive(true);
    return Need<VisitorCom>(visitor);
}

void ChristmasVisitorManager::Register(VisitorCom& visitor, int) { std::erase(freeWorkerList_, &visitor); }
void ChristmasVisitorManager::Unregister(VisitorCom& visitor) {
    freeWorkerList_.emplace_back(&visitor);
    visitor.EndVisit();
}

Vector3 ChristmasVisitorManager::GetVisitorData() const { return ExpansionMethod::GetRandomElement(Need<GameObject>(Object(), "Idle")->Children())->Position(); }

// ---------------------------------------------------------------- waves
float ChristmasVisitorManager::TimerReduce() { return 3.5f * float(ChristmasModel::Inst().GetBingoMapFinish()); }

void ChristmasVisitorManager::Update() {
    if (DataStatic::isSceneChange()) return;
    workerTimer_.Step(Clock::Delta());
    if (workerTimer_.CurrentTime() + TimerReduce() < workerTimer_.MaxTime()) return;
    workerTimer_.Reset();
    SendOut();
}

void ChristmasVisitorManager::SendOut() {
    constexpr int Figures = 9;
    for (const GameObject* door : Need<GameObject>(Object(), "Start")->Children()) {
        VisitorCom& visitor = *GetFreeWorker();
        Register(visitor, 0);
        visitor.Object()->SetActive(true);
        visitor.ChangeCurrentCharacter(fmt::format("winter_guest_{:02}", Random::Shared().Range(1, Figures + 1)));
        visitor.Warp(door->Position());
        visitor.ChangeState(std::make_shared<ChristmasVisitorState>(visitor, *this, *door));
    }
}
