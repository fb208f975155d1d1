#include "core/TimeScaleStatic.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"

FIELDS_OF(TimeScaleStatic, Component)
FIELDS_OF(TimeScaleTweenCom, Component)

namespace {
struct State {
    bool isGamePause = false;
    Ref<TimeScaleTweenCom> tween;
};
State& Get() { return Context::Of<State>(); }
}  // namespace

void TimeScaleStatic::SetGameTimeScale(float v) {
    lastGameTimeScale = gameTimeScale;
    gameTimeScale = v;
    Clock::SetTimeScale(v);
    Get().isGamePause = v == 0;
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

bool TimeScaleStatic::IsGamePause() { return Get().isGamePause; }
void TimeScaleStatic::PauseGame() {
    EvtDispatcher::Trigger(Events::OnPauseGame);
    inst()->SetGameTimeScale(0);
}
void TimeScaleStatic::ResumeGame() {
    inst()->SetGameTimeScale(1);
    EvtDispatcher::Trigger(Events::OnResumeGame);
}

void TimeScaleStatic::Update() {
    appDeltaTime = Clock::RealDelta() * appTimeScale;
    gameDeltaTime = appDeltaTime * gameTimeScale;
    enemyDeltaTime = gameDeltaTime * enemyTimeScale;
    appTime += appDeltaTime;
    gameTime += gameDeltaTime;
    enemyTime += enemyDeltaTime;
}

void TimeScaleTweenCom::ChangeTimeScale(float tgtScale, float speed, Callback<void()> cb) {
    auto& inst = Get().tween;
    if (!inst) inst = GameObject::Create("TimeScaleCom")->Add<TimeScaleTweenCom>();
    inst->callback = std::move(cb);
    inst->targetSpd = tgtScale;
    inst->scaleSpd = std::abs(speed);
    inst->SetSign();
}
bool TimeScaleTweenCom::IsTimeScaleing() { return bool(Get().tween); }
void TimeScaleTweenCom::Dispose() {
    auto& inst = Get().tween;
    if (!inst) return;
    inst->callback = nullptr;
    inst->Object()->Destroy();
    inst.Clear();
}

void TimeScaleTweenCom::SetSign() { scaleSpd = std::copysign(scaleSpd, targetSpd < Clock::TimeScale() ? -1.0f : 1.0f); }

void TimeScaleTweenCom::Update() {
    float left = std::abs(targetSpd - Clock::TimeScale());
    if (left == 0 || scaleSpd > left) {
        Clock::SetTimeScale(targetSpd);
        TimeScaleStatic::inst()->SetEnemyTimeScale(targetSpd);
        Callback<void()> done = callback;
        Dispose();
        done();
        return;
    }
    SetSign();
    Clock::SetTimeScale(Clock::TimeScale() + scaleSpd);
}
