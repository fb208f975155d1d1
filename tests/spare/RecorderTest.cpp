#include "spare/record/Recorder.h"

#include <gtest/gtest.h>

#include "core/EvtDispatcher.h"
#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/data/Fields.h"
#include "engine/render/Model.h"
#include "engine/time/Clock.h"

namespace {
class Drift : public Component {
    REFLECTED
public:
    void Update() override { Object()->SetLocalPosition(Object()->LocalPosition() + Vector3(Clock::Delta(), 0, 0)); }
};

struct RecorderTest : testing::Test {
    Context fresh;
    GameObject* boat = GameObject::Create("Boat");
    GameObject* mast = GameObject::Create("Mast", boat);
    Drift *drift = boat->Add<Drift>(), *mastDrift = mast->Add<Drift>();
    Model* look = boat->Add<Model>();
    std::string log;
    int ended = 0;

    void Heard(const EventArgs& args) { log += args.Get<std::string>(0); }
    // Records two seconds. Of the two events after one second, only the last is kept.
    void Capture() {
        Recorder::Record({boat});
        Engine::Run(1);
        Recorder::AddEvent("lost");
        Recorder::AddEvent("gong ");
        Engine::Run(1);
        Recorder::StopRecord();
        EvtDispatcher::AddListener(Events::RecordEvent, {NoOwner, [this](const EventArgs& args) { Heard(args); }});
    }
    void Replay(float speed) {
        Recorder::ReplayRecord(speed, {NoOwner, [this] { ++ended; }});
    }
};
}  // namespace
FIELDS_OF(Drift, Component)

TEST_F(RecorderTest, PlaysBackWhatHappened) {
    Capture();
    float end = boat->Position().x;
    Engine::Run(3);
    Replay(1);
    EXPECT_FALSE(drift->Enabled());
    EXPECT_TRUE(mastDrift->Enabled());
    EXPECT_TRUE(look->Enabled()) << "it stays visible";
    Engine::Run(0.5);
    EXPECT_NEAR(boat->Position().x, 0.5f, 0.05f);
    EXPECT_EQ(log, "");
    Engine::Run(1);
    EXPECT_EQ(log, "gong ");
    EXPECT_EQ(ended, 0);
    Engine::Run(0.6);
    EXPECT_EQ(ended, 1);
    EXPECT_TRUE(drift->Enabled());
    EXPECT_NEAR(boat->Position().x, end, 0.15f);

    Replay(2);
    Engine::Run(0.5);
    EXPECT_NEAR(boat->Position().x, 1, 0.1f) << "twice as fast";
    Recorder::SetSpd(-1);
    Engine::Run(5);
    EXPECT_EQ(ended, 1) << "it stands still";
    Recorder::SetSpd(2);  // limited to 1
    Engine::Run(0.8);
    EXPECT_EQ(ended, 1);
    Engine::Run(0.3);
    EXPECT_EQ(ended, 2);
    EXPECT_EQ(log, "gong gong ");
}

TEST_F(RecorderTest, PlaysOnWhenAnObjectIsDestroyed) {
    Capture();
    Replay(1);
    Engine::Run(0.5);
    mast->Destroy();
    Engine::Run(2);
    EXPECT_EQ(ended, 1);
    Recorder::ReplayRecord(1, {NoOwner, [this] {
                                   ++ended;
                                   Recorder::ClearAllRecords();  // the callback may clear the recording
                               }});
    Engine::Run(3);
    EXPECT_EQ(ended, 2);
    Replay(1);
    Engine::Run(1);
    EXPECT_EQ(ended, 2) << "a cleared recording isn't played";
}

TEST_F(RecorderTest, ControlsEachRecorderAlone) {
    GameObject* buoy = GameObject::Create("Buoy");
    auto* sway = buoy->Add<Drift>();
    Recorder first(boat), second(buoy);
    first.StartRecord();
    second.StartRecord();
    Engine::Run(1);
    first.Stop();
    Engine::Run(1);
    second.Stop();
    first.Play(1, {NoOwner, [this] { log += "first "; }});
    second.Play(1, {NoOwner, [this] { log += "second "; }});
    second.SetSpeed(0.5f);
    Engine::Run(1.2);
    EXPECT_EQ(log, "first ") << "the recording is one second long";
    EXPECT_NEAR(buoy->Position().x, 0.6f, 0.1f);
    second.Dispose();
    EXPECT_TRUE(sway->Enabled());
    Engine::Run(4);
    EXPECT_GT(buoy->Position().x, 4) << "the buoy moves on its own again";
    EXPECT_EQ(log, "first ");
}
