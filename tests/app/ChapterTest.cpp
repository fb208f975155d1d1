// What a chapter's scene does beside its rooms: the Back key, the played time, the sea.
#include "GameTest.h"
#include "app/boot/BootServices.h"
#include "engine/audio/Audio.h"
#include "engine/scene/Scene.h"
#include "framework/scenes/GameSceneManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/neighbours/IShop.h"
#include "models/neighbours/ITutorials.h"

namespace {
struct Leaflet : CFramework::UIObject {};
struct Tutorials : ITutorials {
    bool IsPanelOpen() override { return true; }
};
struct Shop : IShop {
    bool IsPurchaseInProgress() override { return true; }
};
struct Phone : IPhone {
    bool IsShowingAd() override { return true; }
};
}  // namespace

class ChapterTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        Write("UI/Leaflet", "<Object stretch='0 0 0 0'/>");
        Start();
        Engine::Run(7);
        ASSERT_TRUE(InHarbour());
    }
    static void Back() {
        Input::PushKey(Key::Back);
        Engine::Run(0.1);
    }
    static bool AsksToLeave() { return IsOpen("ExitPanel") || Device::WantsToQuit(); }
};

TEST_F(ChapterTest, BackClosesOnlyWhatMayBeClosed) {
    auto* leaflet = Mgr::uiMgr()->Add<Leaflet>();
    leaflet->canBack = false;
    Back();
    leaflet->canBack = true;
    {
        Tutorials tutorials;
        Answer<ITutorials>(&tutorials);
        Back();
    }
    {
        Shop shop;
        Answer<IShop>(&shop);
        Back();
    }
    EXPECT_TRUE(Mgr::uiMgr()->Get<Leaflet>());
    Back();
    EXPECT_FALSE(Mgr::uiMgr()->Get<Leaflet>());
    {
        Phone phone;
        Answer<IPhone>(&phone);
        Back();
    }
    EXPECT_FALSE(AsksToLeave());
    Back();
    EXPECT_TRUE(AsksToLeave());
}

TEST_F(ChapterTest, PlayedTimeIsCountedOnceThroughAllChapters) {
    auto record = [] { return DataStatic::playerRecord(); };
    Engine::Run(70);
    EXPECT_EQ(record()->GetGameTime(), 0) << "nobody has begun to count";
    record()->SetGameTime(100);
    for (int chapter = 0; chapter < 2; ++chapter) {
        Mgr::sceneMgr()->ChangeToScene();
        RunUntil([] { return !Mgr::sceneMgr()->IsLoadingScene(); }, 5);
        Engine::Run(59.5);
        EXPECT_EQ(record()->GetGameTime(), 100 + 60 * chapter);
        Engine::Run(0.6);
        EXPECT_EQ(record()->GetGameTime(), 160 + 60 * chapter);
        // Not stored again in each frame of that second.
        record()->Info().GameTime = 1;
        Engine::Run(0.2);
        EXPECT_EQ(std::exchange(record()->Info().GameTime, 160 + 60 * chapter), 1);
    }
    Engine::Run(10);
    Engine::Pause();
    EXPECT_NEAR(record()->GetGameTime(), 230, 1);
}

TEST_F(ChapterTest, APhoneMayEndTheGameWhileItRests) {
    Engine::Run(600);
    Engine::Pause();
    auto left = settings.store->Get("PlayerRecordInfo");
    settings.store->Kill();
    settings.store->Restart();
    EXPECT_EQ(settings.store->Get("PlayerRecordInfo"), left) << "the time of leaving: else what was played counts as time away";
}

TEST_F(ChapterTest, TheSeaIsHeardEveryFewSeconds) {
    std::set<Mixer::Voice> waves;
    for (int i = 0; i < 300; ++i) {
        Engine::Run(0.1);
        if (Mixer::Voice wave = Audio::Get().Find("Seawave")) waves.insert(wave);
    }
    EXPECT_GE(waves.size(), 6u);
    EXPECT_LE(waves.size(), 10u);
}

// The rules count on it: what the tables list has its place in the scene.
TEST_F(ChapterTest, PiersHoldWhatTheTablesList) {
    PlayerModel& player = *DataStatic::player();
    while (player.GetNextNormalChapter()) {
        player.ChangeChapter();
        Mgr::sceneMgr()->ChangeToScene();
        RunUntil([] { return !Mgr::sceneMgr()->IsLoadingScene(); }, 5);
        GameObject* root = Scenes::Find("Production");
        ASSERT_TRUE(root) << player.GetCurrentNormalChapter()->GetSceneName();
        SCOPED_TRACE(player.GetCurrentNormalChapter()->GetSceneName());
        int rooms = 0;
        for (const auto& room : player.GetAllRooms()) {
            GameObject* place = root->Find(fmt::format("Room{}", ++rooms));
            ASSERT_TRUE(place) << "room " << rooms;
            EXPECT_EQ(place->Find("Machines")->ChildCount(), int(room->GetAllMachines().size()));
            for (size_t wharf = 1; wharf <= room->GetAllWharfModel().size(); ++wharf) {
                EXPECT_TRUE(place->Find(fmt::format("Wharf{}", wharf)));
                EXPECT_TRUE(place->Find(fmt::format("UnlockedModel/UnlockedScene_R{}_{}", rooms, wharf)));
            }
        }
        EXPECT_FALSE(root->Find(fmt::format("Room{}", rooms + 1))) << "a room that no table knows";
        EXPECT_GE(root->Find("South/Warehouse/CasesHeap")->ChildCount(), 3 * rooms);
    }
}
