// Rounds of net fishing in the world as it ships.
#include "../../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "engine/scene/Scene.h"
#include "events/netfish/NetFishCom.h"
#include "events/netfish/NetFishGenerate.h"
#include "events/netfish/NetFishManagerCom.h"
#include "events/netfish/NetFishModel.h"
#include "events/netfish/NetFishPoolCom.h"
#include "events/netfish/NetFishRound.h"

struct NetFishWorldTest : GameTest {
    using State = NetFishManagerCom::NetFishState;
    void SetUp() override {
        GameTest::SetUp();
        Start();
        RunUntil(InHarbour, 20);
        Ref<SceneLoad> load = Scenes::Load("ChapterNetFish");
        RunUntil([&] { return !load || load->isDone; }, 10);
        round = Scenes::FindFirst<NetFishManagerCom>();
        round->Initialize();
    }
    static void Pull() { EvtDispatcher::Trigger(Events::OnNetFishClickPull); }
    // Every fish is somewhere: it swims, is on show, or rests out of sight.
    void ExpectNobodyHangsInTheAir() {
        for (NetFishCom* fish : Scenes::FindAll<NetFishCom>()) {
            auto holds = [fish](const std::vector<NetFishCom*>& all) { return std::find(all.begin(), all.end(), fish) != all.end(); };
            EXPECT_TRUE(holds(Scenes::FindFirst<NetFishGenerate>()->UsingFish()) || holds(Scenes::FindFirst<NetFishPoolCom>()->UsingFish())) << fish->Object()->Path();
        }
    }
    NetFishManagerCom* round = nullptr;
};

TEST_F(NetFishWorldTest, FishSwimIntoTheNetAndLandInThePool) {
    EvtDispatcher::Trigger(Events::OnNetFishClickPlay);
    EXPECT_EQ(round->CurrentState(), State::Prepare);
    Engine::Run(0.7);
    EXPECT_EQ(round->CurrentState(), State::Playing);
    size_t shown = 0;
    int caught = 0;
    while (round->CurrentState() != State::Idle) {
        Pull();
        Engine::Run(0.2);
        shown = std::max(shown, Scenes::FindFirst<NetFishPoolCom>()->UsingFish().size());
        caught = 0;
        for (const NetFishRecordInfo& fish : round->GetPlayingRecordFish()) caught += fish.caught;
    }
    EXPECT_GT(caught, 4);
    EXPECT_GT(shown, 3u);
    std::printf("caught %d shown %zu\n", caught, shown);
    Engine::Run(3);
    ExpectNobodyHangsInTheAir();
    ASSERT_TRUE(round->TakeRound());
    EXPECT_FALSE(round->IsBusy());
}
