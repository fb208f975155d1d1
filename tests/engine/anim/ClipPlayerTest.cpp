#include <gtest/gtest.h>

#include <filesystem>

#include "../storage/TemporaryFolder.h"
#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/anim/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"

// Clips and animators from files in the player's folder, without a display.
struct ClipPlayerTest : testing::Test {
    Context context;
    TemporaryFolder folder;
    Tracked owner;
    std::string log;
    ClipPlayerTest() {
        Log::SetQuiet(true);
        Write("Anim/worker", "clip work 1\nevent 0.5 hammer\nevent 1 done\nclip rest 0.4\nclip walk 0.5 loop\nevent 0 lift\nevent 0.25 step\n");
        Write("Animator/worker", "state Rest rest\nstate Walk walk speed 2\nstate Work work\nRest > Walk when Moving\nWalk > Rest when !Moving\n"
                                 "any > Work when DoWork\nWork > Rest at end\nRest > Work when Weight > 0.5\n");
        Assets::SetFolders("", folder.path);
    }
    ~ClipPlayerTest() override { Log::SetQuiet(false); }
    void Write(const std::string& name, const char* text) {
        std::filesystem::create_directories(std::filesystem::path(folder.path + "/" + name).parent_path());
        std::ofstream(folder.path + "/" + name) << text;
    }
    GameObject* Build(const char* text) { return Templates::Parse(text, "Test.xml")->Build(); }
    void Run(int tenths) {
        while (tenths-- > 0) Engine::Step(0.1);
    }
};

TEST_F(ClipPlayerTest, ReportsEventsAndEndsInOrder) {
    auto* player = Build("<ClipPlayer clips='worker'/>")->Get<ClipPlayer>();
    player->OnEvent().Add({&owner, [&](const std::string& event) { log += event + " "; }});
    player->OnEnd().Add({&owner, [&](const std::string& clip) { log += "end:" + clip + " "; }});
    player->Play("work");
    player->Queue("rest");
    Run(12);
    EXPECT_EQ(std::exchange(log, ""), "hammer done end:work ");
    EXPECT_TRUE(player->IsPlaying("rest"));
    Run(4);
    EXPECT_EQ(std::exchange(log, ""), "end:rest ");
    EXPECT_FALSE(player->IsPlaying());
    player->Queue("walk");  // nothing is playing, so the queued clip begins immediately
    player->SetSpeed(0);
    Run(10);
    EXPECT_EQ(std::exchange(log, ""), "lift ");
    EXPECT_EQ(player->NormalizedTime(), 0);
    player->SetSpeed(4);
    Engine::Step(0.3);  // a slow frame contains more than two rounds
    EXPECT_EQ(std::exchange(log, ""), "step lift step lift ");
    player->SetNormalizedTime(0.4f);
    EXPECT_TRUE(player->IsPlaying("walk"));
}

// The handler of the clip's last event starts the clip again.
TEST_F(ClipPlayerTest, CanRestartAClipFromItsOwnEvent) {
    auto* player = Build("<ClipPlayer clips='worker'/>")->Get<ClipPlayer>();
    int pieces = 0;
    player->OnEvent().Add({&owner, [&](const std::string& event) {
                               if (event == "done" && ++pieces < 3) player->Play("work");
                           }});
    player->Play("work");
    Run(40);
    EXPECT_EQ(pieces, 3);
    EXPECT_FALSE(player->IsPlaying());
}

static Routine PlayOnce(Tracked&, ClipPlayer* player, std::string clip, std::string& log) {
    bool done = co_await player->PlayToEnd(clip);
    log += clip + (done ? "+ " : "- ");
}

TEST_F(ClipPlayerTest, PlayToEndReturnsWhetherTheClipEnded) {
    auto* player = Build("<ClipPlayer clips='worker'/>")->Get<ClipPlayer>();
    int ends = 0;
    player->OnEnd().Add({&owner, [&](const std::string&) { ++ends; }});
    for (const char* clip : {"work", "walk"}) {  // a loop is done after its first round
        PlayOnce(owner, player, clip, log);
        Run(12);
    }
    EXPECT_EQ(std::exchange(log, ""), "work+ walk+ ");
    PlayOnce(owner, player, "lost", log);
    PlayOnce(owner, player, "work", log);
    Run(2);
    player->Play("rest");
    Run(6);
    EXPECT_EQ(std::exchange(log, ""), "lost- work- ");
    EXPECT_EQ(std::exchange(ends, 0), 2);
    player->SetNormalizedTime(1);  // the clip is at its end already
    Run(2);
    EXPECT_EQ(ends, 0);
    player->SetNormalizedTime(0.5f);
    Run(4);
    EXPECT_EQ(ends, 1);
}

TEST_F(ClipPlayerTest, FindsClipLengthsOfInactiveObjects) {
    GameObject* machine = Build("<Object active='false'><component is='Animator' file='worker'/><component is='ClipPlayer' clips='worker'/></Object>");
    EXPECT_EQ(machine->Get<ClipPlayer>()->Length("work"), 1);
    auto clips = machine->Get<Animator>()->Clips();
    ASSERT_EQ(clips.size(), 3u);
    EXPECT_EQ(clips[1], std::make_pair(std::string("Walk"), 0.5f));
    Write("Animator/broken", "state Rest");
    for (const char* file : {"", "broken"}) EXPECT_TRUE(Build(fmt::format("<Animator file='{}'/>", file).c_str())->Get<Animator>()->Clips().empty()) << file;
}

TEST_F(ClipPlayerTest, AnimatorsFollowTheirSwitches) {
    auto* animator = Build("<Object><component is='ClipPlayer' clips='worker'/><component is='Animator' file='worker'/></Object>")->Get<Animator>();
    EXPECT_TRUE(animator->IsIn("Rest"));
    animator->SetBool("Moving", true);
    animator->UpdateNow();
    EXPECT_TRUE(animator->IsIn("Walk"));
    animator->SetTrigger("DoWork");
    Run(1);
    EXPECT_TRUE(animator->IsIn("Work"));
    Run(11);  // the work ends: Rest and Walk follow in the same frame
    EXPECT_TRUE(animator->IsIn("Walk"));
    Run(5);  // some frames in which nothing changes
    animator->SetBool("Moving", false);
    Run(1);
    EXPECT_TRUE(animator->IsIn("Rest"));
    animator->SetFloat("Weight", 0.5f);
    Run(1);
    EXPECT_TRUE(animator->IsIn("Rest"));
    animator->SetFloat("Weight", 0.6f);  // must not be rounded down to 0
    Run(1);
    EXPECT_TRUE(animator->IsIn("Work"));
    animator->CrossFade("Swim", 0.1f);
    EXPECT_FALSE(Log::Find("has no state 'Swim'").empty());
}
