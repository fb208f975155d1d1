#include "core/TimeScaleStatic.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"

FIELDS_OF(TimeScaleStatic, Component)
FIELDS_OF(TimeScaleTweenCom, Component)

namespace {
struct TimeControl {
    bool isGamePause = false;
    std::vector<Tracked::Id> pauses;  // owners of the pauses that haven't ended
    Ref<TimeScaleTweenCom> tween;
    float tweenStart = 0;
};
TimeControl& TheTimeControl() { return Context::Of<TimeControl>(); }
}  // namespace

void TimeScaleStatic::SetGameTimeScale(float v) {
    lastGameTimeScale = gameTimeScale;
    gameTimeScale = v;
    Clock::SetTimeScale(v);
    TheTimeControl().isGamePause = v == 0;
}
void TimeScaleStatic::SetAppTimeScale(float v) {
    lastAppTimeScale = appTimeScale;
    appTimeScale = v;
}
void TimeScaleStatic::SetEnemyTimeScale(float v) {
    lastEnemyTimeScale = enemyTimeScale;
    enemyTimeScale = v;
    Clock::SetTimeScale(v);
}

bool TimeScaleStatic::IsGamePause() { return TheTimeControl().isGamePause; }
void TimeScaleStatic::PauseGame(const Tracked& owner) {
    TheTimeControl().pauses.push_back(owner.Identity());
    if (IsGamePause()) return;
    EvtDispatcher::Trigger(Events::OnPauseGame);
    inst()->SetGameTimeScale(0);
}
void TimeScaleStatic::ResumeGame(const Tracked& owner) {
    auto& pauses = TheTimeControl().pauses;
    if (auto own = std::find(pauses.begin(), pauses.end(), owner.Identity()); own != pauses.end()) pauses.erase(own);
    if (pauses.empty()) Continue();
}
void TimeScaleStatic::Continue() {
    inst()->SetGameTimeScale(1);
    EvtDispatcher::Trigger(Events::OnResumeGame);
}

void TimeScaleStatic::Update() {
    auto& pauses = TheTimeControl().pauses;
    if (std::erase_if(pauses, [](Tracked::Id owner) { return !Tracked::IsAlive(owner); }) && pauses.empty()) Continue();
    appDeltaTime = Clock::RealDelta() * appTimeScale;
    gameDeltaTime = appDeltaTime * gameTimeScale;
    enemyDeltaTime = gameDeltaTime * enemyTimeScale;
    appTime += appDeltaTime;
    gameTime += gameDeltaTime;
    enemyTime += enemyDeltaTime;
}

void TimeScaleTweenCom::ChangeTimeScale(float tgtScale, float speed, Callback<void()> cb) {
    auto& inst = TheTimeControl().tween;
    if (!inst) inst = GameObject::Create("TimeScaleCom")->Add<TimeScaleTweenCom>();
    TheTimeControl().tweenStart = float(Clock::Now());
    inst->callback = std::move(cb);
    inst->targetSpd = tgtScale;
    inst->scaleSpd = std::abs(speed);
    inst->SetSign();
}
bool TimeScaleTweenCom::IsTimeScaleing() { return bool(TheTimeControl().tween); }
float TimeScaleTweenCom::startTime() { return TheTimeControl().tweenStart; }
void TimeScaleTweenCom::Dispose() {
    auto& inst = TheTimeControl().tween;
    if (!inst) return;
    inst->callback = nullptr;
    inst->Object()->Destroy();
    inst.Clear();
}

void TimeScaleTweenCom::SetSign() { scaleSpd = std::copysign(scaleSpd, targetSpd < Clock::TimeScale() ? -1.0f : 1.0f); }

void TimeScaleTweenCom::Update() {
    float left = std::abs(targetSpd - Clock::TimeScale());
    if (left == 0 || scaleSpd > left) {
        TimeScaleStatic::inst()->SetEnemyTimeScale(targetSpd);
        Callback<void()> done = callback;
        Dispose();
        done();
        return;
    }
    SetSign();
    Clock::SetTimeScale(Clock::TimeScale() + scaleSpd);
}
