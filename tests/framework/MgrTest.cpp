/*
 * Checks how Mgr starts a list of managers and reports the result. Fake managers become ready
 * after a chosen time on the engine clock and count their starts in a static. The fixture
 * registers them, starts the registry and collects its two callbacks in one string, so a test
 * steps the engine and sees whether and when it became ready or failed.
 */
#include "framework/Mgr.h"

#include <gtest/gtest.h>

#include "core/SupportBehavior.h"
#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/time/Clock.h"

namespace {
// A manager that is ready some seconds after its start.
class Fake : public IMgr {
public:
    explicit Fake(double seconds = 0, bool canSkip = false) : seconds_(seconds), canSkip_(canSkip) {}
    void Init() override {
        ++started;
        begun_ = Clock::Now();
    }
    bool IsInited() override { return Clock::Now() - begun_ >= seconds_; }
    bool CanSkip() override { return canSkip_; }
    void Dispose() override {}
    const char* FullName() const override { return "CFramework.Fake"; }
    static inline int started = 0;

private:
    double seconds_, begun_ = 0;
    bool canSkip_;
};
}  // namespace

struct MgrTest : testing::Test {
    Context context;
    Tracked owner;
    Mgr registry;
    std::string said;
    MgrTest() {
        Log::SetQuiet(true);
        Log::Clear();
        // The counter is static and would otherwise carry over from the previous test.
        Fake::started = 0;
    }
    ~MgrTest() override { Log::SetQuiet(false); }
    void Add(double seconds = 0, bool canSkip = false) { registry.Add(std::make_unique<Fake>(seconds, canSkip)); }
    void Init() {
        SupportBehavior::inst();
        // The step comes before registry.Init(), so the frames that the tests count begin with the
        // registry's own work.
        Engine::Step(0.01);
        registry.Init({owner, [this] { said += "ready "; }}, {owner, [this] { said += "failed "; }});
    }
};

TEST_F(MgrTest, StartsOneManagerEachFrame) {
    for (int i = 0; i < 16; ++i) Add();
    Init();
    // Frame 1 starts the first manager and frame 16 the last; the ready callback follows in frame
    // 17.
    for (int frame = 1; frame <= 17; ++frame) {
        EXPECT_EQ(said, "");
        Engine::Step(0.01);
        EXPECT_EQ(Fake::started, std::min(frame, 16));
    }
    EXPECT_EQ(said, "ready ");
}

TEST_F(MgrTest, WaitsAtMostFiveSecondsForEachManager) {
    for (double seconds : {4.9, 4.9}) Add(seconds);
    // A manager that can be skipped adds no waiting time. The failure is due after 4.9 + 4.9 + 5 =
    // 14.8 s, between the checks at 14.7 s and 15 s.
    Add(1000, true);
    Add(1000);
    Add();
    Init();
    Engine::Run(14.7);
    EXPECT_EQ(said, "");
    Engine::Run(0.3);
    EXPECT_EQ(said, "failed ");
    EXPECT_EQ(Log::Find("CFramework.Fake Init cost too much time!(5s)").size(), 1u);
    Engine::Run(10);
    EXPECT_EQ(said, "failed ");
    // The fourth manager can't be skipped, so its timeout ends the start, and the fifth isn't
    // started even 10 s later.
    EXPECT_EQ(Fake::started, 4);
}

TEST_F(MgrTest, HoldOnToolWaitsForAManagerWithATimeout) {
    for (auto [seconds, expected] : {std::pair(1.0, 1.0), {1000.0, 3.0}}) {
        Fake late(seconds);
        // The tool is ready when the manager is, or after 3 s at the latest: 1 s for the first
        // case, 3 s for the second.
        HoldOnTool hold(3, &late);
        late.Init();
        hold.Init();
        double begin = Clock::Now();
        while (!hold.IsInited() && Clock::Now() - begin < 9) Engine::Step(0.1);
        EXPECT_NEAR(Clock::Now() - begin, expected, 0.2);
    }
}
