// The controller of a chapter's scene: the Back key, the time played, the music and the sea, and the change between worlds.
#include "../../tools/player/GrownChapter.h"
#include "GameTest.h"
#include "core/EvtDispatcher.h"
#include "core/TimeScaleStatic.h"
#include "engine/audio/Audio.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widget.h"
#include "framework/scenes/GameSceneManager.h"
#include "missions/CloudPanel.h"
#include "models/DataStatic.h"
#include "models/OwedRewards.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/interfaces/IAnalytics.h"
#include "models/interfaces/IChapterSteps.h"
#include "models/interfaces/IPhone.h"
#include "models/interfaces/IShop.h"
#include "models/interfaces/ITutorials.h"
#include "models/interfaces/IWorldCamera.h"
#include "shop/chests/ChestOpenPanel.h"
#include "tutorial/TutorialModel.h"
#include "ui/dialogs/ActivityManager.h"
#include "ui/dialogs/OfflinePanel.h"
#include "ui/hud/HarbourPlaces.h"
#include "ui/management/MachineBuildPanel.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/presentation/BeltBubble.h"
#include "world/presentation/CameraMovementController.h"
#include "world/presentation/CameraZoomController.h"

namespace {
// An empty panel. SetUp writes its template.
struct Leaflet : CFramework::UIObject {};
// This service and the two below each report a state in which the Back key must do nothing.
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

// Each test begins in the harbour, after a start of seven seconds. If the harbour isn't reached,
// the assertion in SetUp fails and the test's body is not run.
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

TEST_F(ChapterTest, BackClosesPanelsOnlyWhenAllowed) {
    auto* leaflet = Mgr::uiMgr()->Add<Leaflet>();
    // The first of three presses that must leave the panel open. The other two come during a
    // tutorial and during a purchase, with canBack true again, so that each press has just one
    // obstacle.
    leaflet->canBack = false;
    Back();
    leaflet->canBack = true;
    {
        Tutorials tutorials;
        SetService<ITutorials>(&tutorials);
        Back();
    }
    {
        Shop shop;
        SetService<IShop>(&shop);
        Back();
    }
    // Checked once for all three presses: if any of them had closed the panel, it would be missing
    // here.
    EXPECT_TRUE(Mgr::uiMgr()->Get<Leaflet>());
    Back();
    EXPECT_FALSE(Mgr::uiMgr()->Get<Leaflet>());
    {
        // No panel is left to close, so the ad alone must keep this press from asking whether to
        // leave. The same press without the ad asks.
        Phone phone;
        SetService<IPhone>(&phone);
        Back();
    }
    EXPECT_FALSE(AsksToLeave());
    Back();
    EXPECT_TRUE(AsksToLeave());
}

// Before the shop's tutorial, players get no coins for their time away.
TEST_F(ChapterTest, ExitPanelPromisesIncomeOnlyAfterTheShopTutorial) {
    for (bool isTaught : {false, true}) {
        TutorialModel::Inst().SetFinishShopTutorial(isTaught);
        Mgr::uiMgr()->Add(*CFramework::FindPanel("ExitPanel"), true);
        EXPECT_EQ(Scenes::Find("ExitPanel")->Find("Bg/Center/Earns")->ActiveSelf(), isTaught);
        Engine::Run(1);
        EXPECT_TRUE(Pointers::IsOverUi(Vector2(Scenes::Find("MainPanel")->Find("Bottom/ShopBtn")->Position()))) << "taps beside the question don't reach the harbour";
        // Closes the question, so that the next pass opens a new one with the other state of the
        // tutorial.
        Back();
        Engine::Run(1);
    }
}

TEST_F(ChapterTest, HomeKeyClosesPanelsButNotTheGame) {
    Mgr::uiMgr()->Add<Leaflet>();
    Input::PushKey(Key::Home);
    Engine::Run(0.1);
    EXPECT_FALSE(Mgr::uiMgr()->Get<Leaflet>());
    // The second press finds no panel to close. This is where the Back key would ask to leave.
    Input::PushKey(Key::Home);
    Engine::Run(0.1);
    EXPECT_FALSE(Device::WantsToQuit());
}

TEST_F(ChapterTest, FailedStepDoesNotStopTheOthers) {
    // Three steps throw and two only note that they were called. The flags therefore show whether
    // a failure kept other steps from running.
    struct : IChapterSteps {
        void StartOrders() override { throw std::runtime_error("orders"); }
        void StartMergeGems() override { throw std::runtime_error("gems"); }
        void CountRevenue() override { isCounted = true; }
        void PlaceManagers() override { throw std::runtime_error("managers"); }
        void BuildRooms() override { isBuilt = true; }
        bool isCounted = false, isBuilt = false;
    } broken;
    SetService<IChapterSteps>(&broken);
    DataStatic::player()->ChangeChapter(GameType::Normal, 0);
    Engine::Run(0.1);
    // Proves that the scene is really being changed. Otherwise the checks below could pass on the
    // harbour that was there before.
    EXPECT_FALSE(InHarbour());
    Engine::Run(5);
    EXPECT_TRUE(InHarbour());
    EXPECT_FALSE(DataStatic::isSceneChange());
    EXPECT_TRUE(broken.isCounted && broken.isBuilt);
    EXPECT_TRUE(Audio::Get().Find("BGM0"));
}

TEST_F(ChapterTest, PanelThatPausesTheGameCanBeClosed) {
    auto* panel = Mgr::uiMgr()->Add<OfflinePanel>();
    // The panel is the owner of the pause, so closing it must both work during the pause and end
    // it.
    TimeScaleStatic::PauseGame(*panel);
    Mgr::uiMgr()->Close<OfflinePanel>();
    Engine::Run(0.5);
    EXPECT_FALSE(IsOpen("OfflinePanel"));
    EXPECT_FALSE(TimeScaleStatic::IsGamePause()) << "closing the panel ends its pause";
}

TEST_F(ChapterTest, BuildPanelSurvivesItsMachine) {
    struct Mill : Tracked, IMachineBuildPanel {
        BigInteger GetUnlockCost() override { return 1; }
        std::string GetSubTittle() override { return ""; }
        std::string GetTittle() override { return "Mill"; }
        std::string GetCostStr() override { return ""; }
        std::string GetMachineIcon() override { return "gem"; }
        std::string GetCostIcon() override { return ""; }
        bool CanUnlock() override { return isOpen; }
        GameType GetGameType() override { return GameType::Normal; }
        bool GetExtraBoolInfo() override { return false; }
        std::string GetExtraSpriteInfo() override { return ""; }
        std::string GetExtraStringInfo() override { return ""; }
        void OnClickBuild() override {}
        bool OnClickBuyMoney() override { return false; }
        bool isOpen = true;
    };
    auto mill = std::make_unique<Mill>();
    MachineBuildPanel::AddMachineBuildPanel(*mill);
    // Destroys the machine while its panel is open. The event on the next line then makes the
    // panel update itself without it.
    mill.reset();
    EvtDispatcher::Trigger(Events::OnUpdateUI);  // the sanitizer reports it if the panel uses the destroyed machine
    EXPECT_TRUE(IsOpen("MachineBuildPanel"));
}

TEST_F(ChapterTest, FailedWorldCanBeLeft) {
    auto fails = [] { throw std::runtime_error("the world's set-up fails"); };
    auto& worlds = CFramework::WorldRules::Get().worlds;
    // Removes the world's real entry, so that the one added below, whose set-up throws, is the
    // only entry of this type.
    std::erase_if(worlds, [](const auto& world) { return world.type == GameType::NetFish; });
    worlds.push_back({GameType::NetFish, [] { return std::string("Stage"); }, fails, {}});
    PlayerModel& player = *DataStatic::player();
    player.ChangeChapter(GameType::NetFish, -1);
    Engine::Run(60);
    // Exactly one entry after 60 seconds means that the set-up isn't repeated again and again
    // after it has failed.
    EXPECT_EQ(Log::Find("the world's set-up fails").size(), 1u);
    EXPECT_FALSE(IsOpen("SceneQuickChangePanel"));
    player.SetMoney(77, true);
    EXPECT_EQ(player.GetMoney(), BigInteger(77)) << "after the failure, the player's coins can change again";
    player.ChangeChapter(GameType::Normal, -1);
    Engine::Run(5);
    EXPECT_TRUE(InHarbour());
}

// If something fails during the change to the next chapter, the clouds must open anyway.
TEST_F(ChapterTest, CloudsOpenEvenIfStepsFail) {
    struct Camera : Tracked, IWorldCamera {
        void StepBack(bool) override { throw std::runtime_error("no camera"); }
    } camera;
    struct Counter : IAnalytics {
        void EventWith(const std::string&, const std::string&) override { throw std::runtime_error("the analytics service fails"); }
    } counter;
    SetService<IWorldCamera>(&camera);
    SetService<IAnalytics>(&counter);
    auto* clouds = Mgr::uiMgr()->Add<CloudPanel>();
    clouds->PlaySceneChangeAnim("Salty Bay", "", "×150%");
    Engine::Run(14);
    Button* claim = clouds->m_go()->Find("Root/Chapter/ClaimBtn")->Get<Button>();
    // Both taps come without a step of the game between them, like a quick double tap. The second
    // must not disturb the change that the first began.
    for (int tap = 0; tap < 2; ++tap) Pointers::Click(*claim->Object());
    Engine::Run(4);
    EXPECT_FALSE(IsOpen("CloudPanel"));
    EXPECT_TRUE(InHarbour());
    // These two checks make sure that the failing services were really called. Without them, the
    // test would also pass if the steps were left out.
    EXPECT_GE(Log::Find("no camera").size(), 1u);
    EXPECT_GE(Log::Find("the analytics service fails").size(), 1u);
}

// Gems are paid during the change. The chest is opened after the player has seen the new harbour.
TEST_F(ChapterTest, OwedChestsOpenAfterTheCloudsOfANewHarbour) {
    PlayerModel& player = *DataStatic::player();
    // Remembered because the check below is relative: of the two owed rewards, the second adds
    // five gems and the first is the chest.
    int gems = player.GetGem();
    OwedRewards::Add(PropInfo::GetNew("7_1"), true, 0);
    OwedRewards::Add(PropInfo::GetNew("3_5"), false, 0);
    Mgr::uiMgr()->Add<CloudPanel>()->PlaySceneChangeAnim("Salty Bay", "", "×150%");
    Engine::Run(14);
    EXPECT_TRUE(InHarbour());
    EXPECT_EQ(player.GetGem(), gems + 5);
    // The clouds still wait for the tap on the claim button, so the chest must wait too.
    EXPECT_FALSE(IsOpen("ChestOpenPanel"));
    Pointers::Click(*Scenes::Find("CloudPanel")->Find("Root/Chapter/ClaimBtn"));
    Engine::Run(4);
    EXPECT_TRUE(IsOpen("ChestOpenPanel"));
}

// While the game starts, it can pay coins that are enough for the next machine. The rooms must still wait for the main screen, which shows
// a hand at each belt without energy.
TEST_F(ChapterTest, BeltsHaveTheirHandsAfterAStartThatPaysCoins) {
    PlayerModel& player = *DataStatic::player();
    player.GetMachineById(1)->SetUnlocked(true);
    // Owes exactly the cost of the second machine. The game is then quit and started again, so
    // that the reward is paid during the start.
    OwedRewards::Add(PropInfo::GetNew(int(ePropId::Money), player.GetMachineById(2)->GetUnlockCost()), false, player.GetCurrentNormalChapter()->GetId());
    game->Quit();
    Start();
    RunUntil(InHarbour, 20);
    EXPECT_FALSE(Scenes::FindAll<BeltBubble>().empty());
}

// The new harbour also offers a pack. The chest is shown after the pack's panel is closed.
TEST_F(ChapterTest, ChestOpensAfterThePackOfANewHarbour) {
    DataStatic::player()->ChangeChapter();
    DataStatic::player()->ChangeChapter();
    OwedRewards::Add(PropInfo::GetNew("7_1"), true, 0);
    Mgr::uiMgr()->Add<CloudPanel>()->PlaySceneChangeAnim("North Bay", "", "×150%");
    Engine::Run(14);
    Pointers::Click(*Scenes::Find("CloudPanel")->Find("Root/Chapter/ClaimBtn"));
    Engine::Run(6);
    // An assertion, because the lines below close this panel and would make no sense without it.
    ASSERT_TRUE(IsOpen("ChapterGiftPanel"));
    EXPECT_FALSE(IsOpen("ChestOpenPanel"));
    Mgr::uiMgr()->Close(Mgr::uiMgr()->Get("ChapterGiftPanel"), true, false);
    Engine::Run(0.5);
    EXPECT_TRUE(IsOpen("ChestOpenPanel"));
    EXPECT_FALSE(DataStatic::player()->GetWarehouseModel()->GetOrderInfoList().empty()) << "the new harbour has orders";
}

// After a visit to another world, the harbour shows the player's last view, not one to which a panel had moved the camera. A new harbour
// begins with its own view.
TEST_F(ChapterTest, HarbourRestoresItsCameraAfterAnotherWorld) {
    auto go = [](GameType world) {
        DataStatic::player()->ChangeChapter(world, 1);
        Engine::Run(8);
    };
    auto camera = [] { return CameraMovementController::inst(); };
    camera()->Zoom().SetSize(21);
    CameraMovementController::MoveTo({4, 0, -16});
    Engine::Run(1);
    // Read a second after the move, when the camera has had time to arrive. This is the view that
    // must come back.
    const Vector3 seen = camera()->Ground();
    // Stands for a panel that moves the camera away. If this view were stored, the distance
    // measured after the return would be too great.
    camera()->FocusOn({20, 0, 20}, 500);
    Engine::Run(1);
    OwedRewards::Add(PropInfo::GetNew("7_1"), true, 0);
    go(GameType::Town);
    ASSERT_TRUE(IsOpen("TownMainPanel"));
    EXPECT_TRUE(IsOpen("ChestOpenPanel")) << "the player gets the owed chest on arrival";
    Mgr::uiMgr()->CloseUntilMainPanel();
    go(GameType::Normal);
    ASSERT_TRUE(InHarbour());
    EXPECT_LT(glm::distance(camera()->Ground(), seen), 0.1f);
    EXPECT_NEAR(camera()->Zoom().Size(), 21, 0.1f);
    DataStatic::player()->ChangeChapter();
    Mgr::sceneMgr()->ChangeToScene();
    Engine::Run(5);
    // The opposite of the check above: in the new chapter, the old view must not be restored.
    EXPECT_GT(glm::distance(camera()->Ground(), seen), 1);
}

// If a chest is open when the player returns, the panel for the time away must wait until the chest is closed. That panel must still come
// before the gift calendar.
TEST_F(ChapterTest, OfflinePanelComesBeforeOtherGreetings) {
    GrowChapter(10, true);
    // The chest is closed between 2.0 and 2.8 seconds after the return, so that the order of the
    // panels can't be right just by a lucky moment.
    for (double moment : {0.0, 0.2, 0.4, 0.6, 0.8}) {
        SCOPED_TRACE(moment);
        ActivityManager::Inst() = ActivityManager();  // so that today's gift and offer panels open again
        ChestOpenPanel::OpenChest(ChestType::ShopPanel_EPICCHEST);
        Engine::Pause();
        // Moves the calendar on by 10800 seconds between pause and resume, so that the game sees
        // three hours away.
        Clock::PushCalendar(3 * 3600);
        Engine::Resume(1);
        Engine::Run(2 + moment);
        EXPECT_FALSE(IsOpen("OfflinePanel"));
        Mgr::uiMgr()->Close<ChestOpenPanel>();
        // Stops at whichever panel comes first. If that is the calendar, the assertion on the next
        // line fails.
        RunUntil([] { return IsOpen("OfflinePanel") || IsOpen("LoginActivityPanel"); }, 5);
        ASSERT_TRUE(IsOpen("OfflinePanel"));
        Pointers::Click(*Scenes::Find("OfflinePanel")->Find("Bottom/Continue"));
        RunUntil([] { return IsOpen("LoginActivityPanel"); }, 5);
        ActivityManager::Inst().Skip();  // no offers after the calendar
        Mgr::uiMgr()->CloseUntilMainPanel();
        Engine::Run(1);
    }
}

TEST_F(ChapterTest, ClosedCloudsCoverTheScreenAndOpenOnesLeaveIt) {
    // An upright, a wide and a very wide screen, since the clouds must reach the edges at each
    // ratio of width to height.
    for (Vector2 screen : {Vector2(720, 1280), Vector2(1600, 900), Vector2(2560, 1080)}) {
        Device::SetScreenSize(screen);
        auto* clouds = Mgr::uiMgr()->Add<CloudPanel>();
        // Returns the left and right edge of an object in pixels. Minimum and maximum are taken
        // because a mirrored object has its corners the other way round.
        auto edges = [&](const char* path) -> std::pair<float, float> {
            auto corners = clouds->m_go()->Find(path)->Rect()->WorldCorners();
            float a = Canvas::WorldToPixels(Vector2(corners[0])).x, b = Canvas::WorldToPixels(Vector2(corners[2])).x;
            return std::pair(std::min(a, b), std::max(a, b));
        };
        clouds->PlaySceneOut();
        while (edges("CloudRoot/Ship").second < 0) Engine::Step(1.0 / 30);
        EXPECT_GT(edges("CloudRoot/Left").second, edges("CloudRoot/Ship").second) << "the cloud reaches further than the ship as soon as the ship is visible";
        Engine::Run(2.1);
        EXPECT_LT(edges("CloudRoot/Left").first, 0) << "closed clouds cover the whole screen";
        EXPECT_GT(edges("CloudRoot/Right").second, screen.x);
        // The right edge of the left cloud must reach the left edge of the right cloud, or a gap
        // would stay open between them.
        EXPECT_GE(edges("CloudRoot/Left/Edge").second, edges("CloudRoot/Right/Edge").first);
        clouds->PlaySceneIn();
        Engine::Run(2.1);
        EXPECT_LT(edges("CloudRoot/Left/Edge").second, 0) << screen.x;
        EXPECT_GT(edges("CloudRoot/Right/Edge").first, screen.x) << screen.x;
        Mgr::uiMgr()->Close<CloudPanel>(true, true);
        Engine::Run(0.5);
    }
}

TEST_F(ChapterTest, PlayTimeContinuesAfterASceneChange) {
    auto record = [] { return DataStatic::playerRecord(); };
    // Longer than a minute, so a counter that was running would already have stored something.
    Engine::Run(70);
    EXPECT_EQ(record()->GetGameTime(), 0) << "the time isn't counted before a first value is stored";
    record()->SetGameTime(100);
    for (int chapter = 0; chapter < 2; ++chapter) {
        Mgr::sceneMgr()->ChangeToScene();
        RunUntil([] { return !Mgr::sceneMgr()->IsLoadingScene(); }, 5);
        // Stops just before the minute is full: in the first pass the time is still 100 after 59.5
        // seconds and 160 after 60.1. The second pass goes from 160 to 220, which shows that a
        // scene change neither stops nor doubles the count.
        Engine::Run(59.5);
        EXPECT_EQ(record()->GetGameTime(), 100 + 60 * chapter);
        Engine::Run(0.6);
        EXPECT_EQ(record()->GetGameTime(), 160 + 60 * chapter);
        // The time must be stored once a minute, not in every frame.
        record()->Info().GameTime = 1;
        Engine::Run(0.2);
        // The 1 must still be there after 0.2 seconds. The exchange also puts the right value
        // back, on which the next pass builds.
        EXPECT_EQ(std::exchange(record()->Info().GameTime, 160 + 60 * chapter), 1);
    }
    Engine::Run(10);
    Engine::Pause();
    // A pause stores the part of a minute too: 220 from the two passes and about 10 seconds since.
    EXPECT_NEAR(record()->GetGameTime(), 230, 1);
}

TEST_F(ChapterTest, CrashAfterAPauseLosesNothing) {
    Engine::Run(600);
    Engine::Pause();
    // Copied after the pause and before the crash, to compare it with what the store holds after
    // its restart.
    auto left = settings.store->Get("PlayerRecordInfo");
    settings.store->Kill();
    settings.store->Restart();
    EXPECT_EQ(settings.store->Get("PlayerRecordInfo"), left) << "what a pause stores survives a crash; otherwise time played would count as time away";
}

TEST_F(ChapterTest, SeaSoundRepeatsEveryFewSeconds) {
    std::set<Mixer::Voice> waves;
    // Looks ten times a second for 30 seconds. The set keeps each voice once, so its size tells
    // how often a wave was started, not how long it was heard.
    for (int i = 0; i < 300; ++i) {
        Engine::Run(0.1);
        for (const char* wave : {"Seawave", "Seawave-far", "Seawave-far-2"})
            if (Mixer::Voice voice = Audio::Get().Find(wave)) waves.insert(voice);
    }
    // Too few voices mean that the sounds don't repeat, too many that they are started again too
    // soon.
    EXPECT_GE(waves.size(), 6u);
    EXPECT_LE(waves.size(), 10u);
}

TEST_F(ChapterTest, EveryManagerHasAPlaceInTheScene) {
    PlayerModel& player = *DataStatic::player();
    for (;;) {
        GrowChapter(1, true);
        for (ManagerModel* manager : player.GetAllManager()) {
            // Managers whose cards can't be drawn yet need no place in this chapter.
            if (!player.CanDrawnCards(manager)) continue;
            const GameObject* place = HarbourPlaces::OfManager(manager->GetId());
            EXPECT_TRUE(place && place->Get<WorkerBaseCom>()) << manager->GetName() << " in " << player.GetCurrentNormalChapter()->GetSceneName();
        }
        // Leaves the loop only after the last chapter has been checked.
        if (!player.GetNextNormalChapter()) break;
        player.ChangeChapter();
    }
}

// Each room, machine and wharf in the tables needs a place in the scene.
TEST_F(ChapterTest, ScenesHaveTheRoomsOfTheTables) {
    PlayerModel& player = *DataStatic::player();
    while (player.GetNextNormalChapter()) {
        // Changes the chapter before checking it, so the chapter in which the test starts is not
        // looked at, but the last one is.
        player.ChangeChapter();
        Mgr::sceneMgr()->ChangeToScene();
        RunUntil([] { return !Mgr::sceneMgr()->IsLoadingScene(); }, 5);
        GameObject* root = Scenes::Find("Production");
        ASSERT_TRUE(root) << player.GetCurrentNormalChapter()->GetSceneName();
        SCOPED_TRACE(player.GetCurrentNormalChapter()->GetSceneName());
        // Raised before each use, so the names begin with Room1. After the loop it holds the
        // number of rooms, which the last two checks need.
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
        EXPECT_FALSE(root->Find(fmt::format("Room{}", rooms + 1))) << "the scene has only rooms that are in the tables";
        // At least three children of the heap for each room: a scene with four rooms needs twelve.
        EXPECT_GE(root->Find("South/Warehouse/CasesHeap")->ChildCount(), 3 * rooms);
    }
}
