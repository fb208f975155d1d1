#include "engine/Engine.h"

#include "engine/Context.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/audio/Audio.h"
#include "engine/nav/NavAgent.h"
#include "engine/nav/Spline.h"
#include "engine/physics/Collider.h"
#include "engine/platform/Device.h"
#include "engine/render/WorldCamera.h"
#include "engine/scene/Scene.h"
#include "engine/storage/KeyValueStore.h"
#include "engine/storage/Storage.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Gestures.h"
#include "engine/ui/Widget.h"

namespace {
struct EngineState {
    std::function<void()> draw;
    bool paused = false;
};
EngineState& TheEngine() { return Context::Of<EngineState>(); }
}  // namespace

static void Draw() {
    if (!TheEngine().draw || !Device::HasDisplay()) return;
    try {
        TheEngine().draw();
    } catch (...) {
        LogFailure("drawing");
    }
}

void Engine::SetDraw(std::function<void()> draw) { TheEngine().draw = std::move(draw); }

void Engine::Step(double seconds) {
    // 1. Input, and actions from MainThread::Post().
    Input::StepBegin();
    MainThread::Step();
    // 2. Clocks.
    Clock::Advance(seconds);
    // 3. Start() of new components.
    Scenes::StepStarts();
    // 4. Fixed steps.
    int steps = Clock::FixedStepsDue();
    Clock::SetInFixedStep(true);
    for (int i = 0; i < steps; ++i) {
        Scenes::StepFixed();
        Physics::StepFixed();
        Routines::StepFixed();
    }
    Clock::SetInFixedStep(false);
    // 5. Taps and gestures, then Update() of each component.
    Pointers::Step();
    Gestures::Step();
    Scenes::StepUpdate();
    // 6. Routines, tweens, followers, navigation and animation clips.
    Routines::StepFrame();
    Tweens::Step();
    Follower::Step();
    Nav::Step();
    ClipPlayer::Step();
    // 7. LateUpdate(), camera, layout, drawing, routines that wait for the end of the frame, sound and saving.
    Scenes::StepLate();
    WorldCamera::Step();
    Layout::Step();
    Draw();
    Routines::StepEndOfFrame();
    Audio::Step(Clock::RealDelta());
    Storage::Step();
    // 8. Destruction of objects, then loading of scenes.
    Scenes::StepDestroy();
    Scenes::StepLoads();
}

void Engine::Run(double seconds) {
    for (int frames = int(std::ceil(seconds * 60 - 1e-6)); frames > 0; --frames) Step(1.0 / 60);
}

void Engine::Pause() {
    if (std::exchange(TheEngine().paused, true)) return;
    Audio::SetPaused(true);
    Pointers::ReleaseAll();
    Scenes::NotifyFocus(false);
    Scenes::NotifyPause(true);
    Storage::Player().Flush();  // save now: no frame follows, and phones end apps in the background
}

void Engine::Resume(double secondsAway) {
    Clock::Pass(secondsAway);
    if (!std::exchange(TheEngine().paused, false)) return;
    Audio::SetPaused(false);
    Pointers::OnAppResumed();
    Scenes::NotifyPause(false);
    Scenes::NotifyFocus(true);
}

void Engine::Quit() { Scenes::NotifyQuit(); }
