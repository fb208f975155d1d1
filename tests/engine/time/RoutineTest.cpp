/*
 * Tests routines, the coroutines that components and services run over several frames, and the
 * clock and dates they rely on. A routine begins to run as soon as it is called, and dropping the
 * returned handle doesn't end it. The tests start some, advance the engine by frames of a chosen
 * length and read a log or a counter to see how far each one came. Routines::Count() then shows
 * whether any is left over.
 */
#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/data/Fields.h"
#include "engine/scene/Scene.h"
#include "engine/time/Beat.h"

namespace {
class Sleeper : public Component {
    REFLECTED
public:
    std::string log;
    bool ready = false, counts = false;

    Routine Sleep(float seconds, char mark) {
        co_await Seconds(seconds);
        log += mark;
    }
    Routine Count() {
        for (;;) {
            // Even a wait this short lasts until the next frame. Otherwise the loop would write
            // more than one letter per frame.
            co_await Seconds(1e-12f);
            log += 't';
            co_await NextFrame();
            log += 'f';
        }
    }
    void Update() override {
        // The exchange clears the request, so that one setting of counts begins one routine.
        if (std::exchange(counts, false)) Count();
    }
    Routine Both() {
        co_await Sleep(0.1f, 'a');
        log += 'b';
        co_await Until([this] { return ready; });
        log += 'c';
        co_await NextFixedStep();
        log += 'd';
    }
    Routine March(int steps) {
        Beat beat;
        for (int i = 0; i < steps; ++i) {
            // The beat carries over the part of a frame that a wait overshoots. A frame of 0.1 s
            // thus holds five steps of 0.02 s, and 15 steps take three such frames.
            co_await beat.After(0.02f);
            log += 's';
        }
    }
    Routine Fails() {
        co_await NextFrame();
        throw std::runtime_error("no wind");
    }
    Routine WaitsForFailure() {
        co_await Fails();
        log += 'x';
    }
};
class Worker : public Component {
    REFLECTED
public:
    // Start runs once, so this routine doesn't come back when the object is switched off and on
    // again. That is what the warning tested below is about.
    void Start() override { Work(); }
    Routine Work() {
        for (;;) co_await NextFrame();
    }
    Routine HidesItself() {
        co_await NextFrame();
        Object()->SetActive(false);
    }
};
struct Service : Tracked {
    int done = 0;
    // Reaches 1 when the other routine ends, however it ends, and 2 half a second later. A routine
    // continued twice by mistake would show in the count.
    Routine After(Routine other) {
        co_await other;
        ++done;
        co_await Milliseconds(500);
        ++done;
    }
    Routine Wait(int milliseconds) {
        co_await Milliseconds(milliseconds);
        ++done;
    }
    Routine WaitInTheGame(float seconds) {
        co_await RealSeconds(seconds);
        ++done;
    }
};
}  // namespace
FIELDS_OF(Sleeper, Component)
FIELDS_OF(Worker, Component)

struct RoutineTest : testing::Test {
    // Members are built in the order of their declaration, so the context exists before the
    // sleeper is created.
    Context context;
    Sleeper* sleeper = GameObject::Create("sleeper")->Add<Sleeper>();
    void Frames(int count, double seconds = 1.0 / 60) {
        while (count-- > 0) Engine::Step(seconds);
    }
};

TEST_F(RoutineTest, WaitsForTimeConditionsAndOtherRoutines) {
    Routine both = sleeper->Both();
    // Six frames make exactly 0.1 s, where rounding would decide, so the test looks after five and
    // after seven.
    Frames(5);
    EXPECT_EQ(sleeper->log, "");
    Frames(2);
    EXPECT_EQ(sleeper->log, "ab");
    sleeper->ready = true;
    Frames(1);
    EXPECT_EQ(sleeper->log, "abc");
    // A fixed step takes 0.02 s and a frame only 0.017 s, so a single frame may pass without a
    // step, but two can't.
    Frames(2);
    EXPECT_EQ(sleeper->log, "abcd");
    EXPECT_FALSE(both.IsRunning());
    EXPECT_EQ(Routines::Count(), 0);
}

TEST_F(RoutineTest, WaitsForAWholeFrame) {
    sleeper->counts = true;  // Count() begins in Update() of the next frame
    Frames(1);
    EXPECT_EQ(sleeper->log, "");
    Frames(2);
    EXPECT_EQ(sleeper->log, "tf");
}

// 15 steps at intervals of 0.02 s take 0.3 s, however long the frames are.
TEST_F(RoutineTest, RepeatsStepsAtExactIntervals) {
    for (auto [frames, perSecond] : {std::pair(18, 60.0), {9, 30.0}, {3, 10.0}}) {
        sleeper->log = "";
        sleeper->March(15);
        Frames(frames - 1, 1 / perSecond);
        EXPECT_LT(sleeper->log.size(), 15u) << perSecond;
        Frames(1, 1 / perSecond);
        EXPECT_EQ(sleeper->log.size(), 15u) << perSecond;
    }
}

TEST_F(RoutineTest, EndsWhenItsObjectIsSwitchedOff) {
    sleeper->Sleep(0.1f, 'a');
    // Disabling the component leaves its routines running. Deactivating the object below ends
    // them, even if it is active again before the next frame.
    sleeper->SetEnabled(false);
    Frames(10);
    EXPECT_EQ(sleeper->log, "a");
    sleeper->Sleep(0.1f, 'b');
    sleeper->Object()->SetActive(false);
    sleeper->Object()->SetActive(true);
    Frames(10);
    EXPECT_EQ(sleeper->log, "a");
    Routine stopped = sleeper->Sleep(0.1f, 'c');
    sleeper->Sleep(0.1f, 'd');
    stopped.Stop();
    Frames(10);
    EXPECT_EQ(sleeper->log, "ad");
    sleeper->Sleep(0.1f, 'e');
    sleeper->Object()->Destroy();
    Frames(10);
    EXPECT_EQ(Routines::Count(), 0);
}

TEST_F(RoutineTest, EndsWhenTheRoutineItWaitsForFails) {
    Log::SetQuiet(true);
    sleeper->WaitsForFailure();
    Frames(3);
    // The failure is logged and ends the waiting routine too, so its x is never written.
    Log::SetQuiet(false);
    EXPECT_EQ(sleeper->log, "");
    EXPECT_EQ(Routines::Count(), 0);
    EXPECT_FALSE(Log::Find("no wind").empty());
}

TEST_F(RoutineTest, ContinuesOnceWhenTheOtherRoutineIsOverOrStopped) {
    Log::SetQuiet(true);
    Worker* worker = GameObject::Create("worker")->Add<Worker>();
    auto owner = std::make_unique<Service>();
    struct {
        const char* how;
        Routine routine;
        std::function<void()> end;
    } cases[] = {
        {"it hides its own object", worker->HidesItself(), [] {}},
        {"it is over", sleeper->Sleep(0.01f, 'a'), [] {}},
        {"it is stopped", sleeper->Sleep(9, 'b'), [&] { cases[2].routine.Stop(); }},
        {"its owner is gone", owner->Wait(9000), [&] { owner.reset(); }},
        {"its object is gone", GameObject::Create("guest")->Add<Sleeper>()->Sleep(9, 'c'), [] { Scenes::Find("guest")->Destroy(); }},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.how);
        Service first, second;
        first.After(c.routine);
        second.After(c.routine);
        c.end();
        Frames(4);
        EXPECT_EQ(first.done, 1);
        EXPECT_EQ(second.done, 1);
        // 31 frames are about 0.52 s, just enough for the half second in After.
        Frames(31);
        EXPECT_EQ(first.done, 2);
        EXPECT_EQ(second.done, 2);
    }
    Log::SetQuiet(false);
    EXPECT_EQ(Routines::Count(), 0);
}

TEST_F(RoutineTest, WarnsOfRoutinesThatBeganInStart) {
    Log::SetQuiet(true);
    Log::Clear();
    GameObject* hall = GameObject::Create("hall");
    for (int i = 0; i < 3; ++i) GameObject::Create("worker", hall)->Add<Worker>();
    sleeper->Sleep(1, 'a');
    Frames(1);
    sleeper->Object()->SetActive(false);
    // The sleeper's routine was begun outside Start, so ending it gives no warning.
    EXPECT_TRUE(Log::Find("OnEnable").empty());
    hall->SetActive(false);
    hall->SetActive(true);
    Log::SetQuiet(false);
    auto lines = Log::Find("begin them in OnEnable()");
    ASSERT_EQ(lines.size(), 1u) << "there is one warning for each class";
    EXPECT_NE(lines[0].find("Worker on hall/worker"), std::string::npos) << lines[0];
}

TEST_F(RoutineTest, StopsOnlyScaledWaitsWithTheTimeScale) {
    Service service;
    Clock::SetTimeScale(0);
    sleeper->Sleep(0.1f, 'a');
    // Milliseconds follow real time and end within the ten frames below, while the sleeper's
    // scaled seconds stand still.
    service.Wait(100);
    service.Wait(0);  // continues immediately
    EXPECT_EQ(service.done, 1);
    Frames(10);
    EXPECT_EQ(sleeper->log, "");
    EXPECT_EQ(service.done, 2);
    service.Wait(5000);
    Service other;
    other.WaitInTheGame(0.1f);
    Engine::Pause();
    // The six seconds of the pause complete the wait of 5000 ms, but add nothing to the 0.1 s of
    // RealSeconds, which need frames.
    Engine::Resume(6);  // real milliseconds also pass during a pause
    Frames(1);
    EXPECT_EQ(service.done, 3);
    EXPECT_EQ(other.done, 0) << "RealSeconds don't pass while the game is in the background";
    Frames(10);
    EXPECT_EQ(other.done, 1);
}

TEST(ClockTest, CountsFixedStepsExactly) {
    Context context;
    int steps = 0;
    for (int i = 0; i < 600; ++i) {
        Clock::Advance(1.0 / 60);
        steps += Clock::FixedStepsDue();
    }
    // 600 frames of 1/60 s are 10 s, or 500 steps of 0.02 s. A frame is shorter than a step, so
    // the remainder must be carried from frame to frame.
    EXPECT_EQ(steps, 500);
    Clock::Advance(10);  // a frame counts as 1/3 s at most, but the calendar counts all of it
    EXPECT_NEAR(Clock::RealDelta(), 1.0 / 3, 1e-6);
    // The context's clock starts at 8:00 on 1 January 2026. The 10 s of frames and the 10 s of the
    // long one make 20.
    EXPECT_NEAR(Clock::UtcNow().SecondsSince(DateTime(2026, 1, 1, 8)), 20, 0.01);
}

TEST(DateTimeTest, ConvertsDatesAndTexts) {
    struct {
        int year, month, day, dayOfWeek, dayOfYear;
    } cases[] = {{1, 1, 1, 1, 1}, {1970, 1, 1, 4, 1}, {2000, 2, 29, 2, 60}, {2026, 12, 31, 4, 365}, {9999, 12, 31, 5, 365}};
    for (auto c : cases) {
        DateTime date(c.year, c.month, c.day, 23, 59, 58);
        EXPECT_EQ(date.Year(), c.year);
        EXPECT_EQ(date.Month(), c.month);
        EXPECT_EQ(date.Day(), c.day);
        EXPECT_EQ(date.DayOfWeek(), c.dayOfWeek);
        EXPECT_EQ(date.DayOfYear(), c.dayOfYear);
        EXPECT_EQ(DateTime::Parse(date.ToText()), date);
    }
    EXPECT_EQ(DateTime(1970, 1, 1).ticks, DateTime::UnixEpoch);
    // Each text breaks one rule: it is empty, has a day its month lacks, a 13th month, a T instead
    // of the space, hour 24 or minute 60.
    for (const char* bad : {"", "2026-02-30 00:00:00", "2026-13-01 00:00:00", "2026-01-01T00:00:00", "2026-01-01 24:00:00", "2026-01-01 10:60:00"}) EXPECT_FALSE(DateTime::Parse(bad)) << bad;
}
