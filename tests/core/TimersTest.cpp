/*
 * Tests counters, latches and the control of the game's time scale. The counter and the latch move
 * only when the test calls them, while pauses and gradual changes of the scale need Engine::Step
 * to let time pass. Time scale and event listeners are shared, so those tests start with a Context
 * of their own.
 */
#include <gtest/gtest.h>

#include "core/CountDownLatch.h"
#include "core/EvtDispatcher.h"
#include "core/TimeCounter.h"
#include "core/TimeScaleStatic.h"
#include "engine/Engine.h"
#include "engine/time/Clock.h"

TEST(TimeCounter, CountsWhenItIsStepped) {
    std::vector<float> told;
    TimeCounter counter(3, 0);
    counter.onCurrentTimeChanged = {NoOwner, [&](float time) { told.push_back(time); }};
    counter.Step(1);
    counter.Step(1);
    EXPECT_FALSE(counter.IsFinish());
    EXPECT_FLOAT_EQ(counter.LeftTimePercent(), 1.0f / 3);
    counter.Step(1);
    EXPECT_TRUE(counter.IsFinish());
    // 3 s are already counted, so the time left is 2 - 3 = -1, while the percentage stops at 1.
    // The callback isn't told about a new maximum, as the list below shows.
    counter.SetMaxTime(2);
    EXPECT_EQ(counter.LeftTime(), -1);
    EXPECT_EQ(counter.CurrentTimePercent(), 1);
    counter.Reset();
    EXPECT_EQ(told, (std::vector<float>{1, 2, 3, 0}));
    EXPECT_EQ(TimeCounter().CurrentTimePercent(), 1) << "a counter without a duration has finished";
    EXPECT_EQ(TimeCounter().LeftTimePercent(), 0);
}

TEST(CountDownLatch, RunsItsActionFromTheLastCountOn) {
    int runs = 0;
    CountDownLatch latch(2, {NoOwner, [&] { ++runs; }});
    latch.CountDown();
    EXPECT_EQ(runs, 0);
    latch.CountDown();
    // The latch doesn't close after its last count: a further call runs the action again.
    latch.CountDown();
    EXPECT_EQ(runs, 2);
}

TEST(TimeScaleStatic, PausesAndResumes) {
    Context fresh;
    std::string log;
    auto hear = [&](Events key, char mark) {
        // Writes the scale at the moment of the event, which shows whether the event came before
        // or after the change.
        EvtDispatcher::AddListener(key, {NoOwner, [&log, mark] { log += fmt::format("{}{} ", mark, Clock::TimeScale()); }});
    };
    hear(Events::OnPauseGame, 'p');
    hear(Events::OnResumeGame, 'r');
    Clock::SetTimeScale(2);
    auto* clocks = TimeScaleStatic::inst();
    Engine::Step(0.001);
    TimeScaleStatic::PauseGame();
    EXPECT_TRUE(TimeScaleStatic::IsGamePause());
    float app = clocks->GetAppTime(), game = clocks->GetGameTime();
    Engine::Step(0.1);
    // App time goes on during a pause, and game time stands still.
    EXPECT_FLOAT_EQ(clocks->GetAppTime(), app + 0.1f);
    EXPECT_EQ(clocks->GetGameTime(), game);
    TimeScaleStatic::ResumeGame();
    EXPECT_FALSE(TimeScaleStatic::IsGamePause());
    EXPECT_EQ(log, "p2 r1 ") << "the events come before the pause and after it, and the earlier scale isn't restored";
    Engine::Step(0.1);
    EXPECT_FLOAT_EQ(clocks->GetGameTime(), game + 0.1f);
    // The step took 0.1 s, but the reported delta is limited to 0.03. The total game time isn't.
    EXPECT_EQ(clocks->GetGameTimeDeltaTime(), 0.03f);
}

TEST(TimeScaleStatic, ContinuesWhenTheLastPauseHasEnded) {
    Context fresh;
    int paused = 0, resumed = 0;
    EvtDispatcher::AddListener(Events::OnPauseGame, {NoOwner, [&] { ++paused; }});
    EvtDispatcher::AddListener(Events::OnResumeGame, {NoOwner, [&] { ++resumed; }});
    auto film = std::make_unique<Tracked>();
    Tracked letter;
    // Three pauses overlap, two with an owner and one without. Listeners hear of the first pause
    // and the last resume, not of those in between.
    TimeScaleStatic::PauseGame(*film);
    TimeScaleStatic::PauseGame(letter);
    TimeScaleStatic::PauseGame();
    TimeScaleStatic::ResumeGame(letter);
    // The extra call must not use up the pause that film still holds.
    TimeScaleStatic::ResumeGame(letter);  // one call too many
    TimeScaleStatic::ResumeGame();
    Engine::Step(0.1);
    EXPECT_TRUE(TimeScaleStatic::IsGamePause());
    // film never resumes. Its destruction has to end the pause, or the game would stand still for
    // good.
    film.reset();
    Engine::Step(0.1);
    EXPECT_FALSE(TimeScaleStatic::IsGamePause());
    EXPECT_EQ(Clock::TimeScale(), 1);
    EXPECT_EQ(paused, 1);
    EXPECT_EQ(resumed, 1);
}

TEST(TimeScaleTweenCom, ReachesItsTarget) {
    // 0.7 is no multiple of 0.2, and 1 is none of 0.3, so steps of a fixed size would pass the
    // target; the scale must still end exactly on it. The last case has no distance to cover and
    // must call back all the same.
    struct { float from, to, speed; } cases[] = {{1, 3, 0.5f}, {1, 0.3f, 0.2f}, {1, 0, 0.25f}, {1, 0, 0.3f}, {2, 2, 0.1f}};
    for (const auto& c : cases) {
        // A Context for each case keeps the scale and a running change out of the next one.
        Context fresh;
        Clock::SetTimeScale(c.from);
        int done = 0;
        TimeScaleTweenCom::ChangeTimeScale(c.to, c.speed, {NoOwner, [&] { ++done; }});
        EXPECT_TRUE(TimeScaleTweenCom::IsTimeScaleing());
        for (int i = 0; i < 20; ++i) Engine::Step(0.02);
        EXPECT_EQ(done, 1) << c.from << " to " << c.to;
        EXPECT_EQ(Clock::TimeScale(), c.to);
        EXPECT_FALSE(TimeScaleTweenCom::IsTimeScaleing());
    }
}

TEST(TimeScaleTweenCom, RemembersItsLastStartTime) {
    Context fresh;
    EXPECT_EQ(TimeScaleTweenCom::startTime(), 0);
    Clock::SetTimeScale(2);
    // At scale 2, a step of 0.1 s moves the clock to 0.2. That is when the change starts, and the
    // step after it must not alter the recorded time.
    Engine::Step(0.1);
    TimeScaleTweenCom::ChangeTimeScale(5, 0.01f, {});
    Engine::Step(0.1);
    EXPECT_FLOAT_EQ(TimeScaleTweenCom::startTime(), 0.2f);
    float now = float(Clock::Now());
    TimeScaleTweenCom::ChangeTimeScale(1, 0.01f, {});  // reverses the change that is running
    EXPECT_FLOAT_EQ(TimeScaleTweenCom::startTime(), now);
}
