#include "tutorial/TutorialMgr.h"

#include "../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "framework/AppStatic.h"
#include "missions/TaskRewardPanel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/interfaces/IDeviceServices.h"
#include "models/interfaces/IShop.h"
#include "shop/chests/ChestOpenPanel.h"
#include "tutorial/Tutorial.h"
#include "tutorial/TutorialPanel.h"
#include "tutorial/TutorialScreen.h"
#include "ui/dialogs/ActivityManager.h"
#include "ui/pieces/EVipType.h"
#include "world/presentation/CameraMovementController.h"

namespace {
struct TutorialMgrTest : GameTest {
    void Arrive() {
        Start();
        RunUntil([] { return InHarbour(); }, 30);
        Engine::Run(1);
    }
    static TutorialModel& Tutorials() { return TutorialModel::Inst(); }
    static void GoToSecondChapter(int stars) {
        Player().ChangeChapter();
        Player().GetCurrentNormalChapter()->UnlockChapter();
        Player().GetCurrentNormalChapter()->GetChapterInfo().StarLv = stars;
    }
    static bool Runs(TutorialName type) { return TutorialPanel::Current() && TutorialPanel::Current()->Script()->type == type; }
    static void ShowManager() {
        EvtDispatcher::Trigger(Events::ShowUnlockManger, {Player().GetManagerAt(eManagerType::Machiem, 0)->GetId()});
        EvtDispatcher::Trigger(Events::ShowUnlockManger, {-1});
    }
    static bool IsShowing() { return Scenes::Find("MainPanel")->Find("Mask")->ActiveSelf(); }
};
}  // namespace

// The tutorial of orders waits for enough crates. Players who are in a later chapter by then already know orders.
TEST_F(TutorialMgrTest, TheOrderTutorialStartsWithEnoughSalmon) {
    Arrive();
    struct {
        int salmon, needed;
        bool isLate, isFlying, begins, isKnown;
    } const cases[] = {{3, 4, false, false, false, false}, {4, 4, false, false, true, false}, {1, 1, false, false, true, false},
                       {4, 4, false, true, false, false}, {4, 4, true, true, false, false}, {3, 4, true, false, false, true}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.salmon);
        if (c.isLate) GoToSecondChapter(0);
        Tutorials().SetFinishOrderTutorial(false);
        AppStatic().OpenOrderTutorial = c.needed;
        DataStatic::playerRecord()->SetProducedSalmonNum(c.salmon);
        CameraMovementController::inst()->SetControl(!c.isFlying);
        TutorialMgr::CheckStarts();
        EXPECT_EQ(Runs(TutorialType::Order), c.begins);
        EXPECT_EQ(Tutorials().HasFinishOrderTutorial(), c.isKnown);
        Mgr::uiMgr()->Close<TutorialPanel>(false, true);
    }
}

TEST_F(TutorialMgrTest, TheShopTutorialStartsWithTheFirstStar) {
    Arrive();
    Tutorials().SetFinishOrderTutorial(false);  // the tutorial of orders could start as well, but comes second
    DataStatic::playerRecord()->SetProducedSalmonNum(9);
    for (int stars : {0, 1, 3}) {
        Tutorials().SetFinishShopTutorial(false);
        Player().GetCurrentNormalChapter()->GetChapterInfo().StarLv = stars;
        TutorialMgr::CheckStarts();
        EXPECT_EQ(Runs(TutorialType::Shop), stars > 0) << stars;
        Mgr::uiMgr()->Close<TutorialPanel>(false, true);
    }
}

// A coupon replaces the video. Players without a coupon get one.
TEST_F(TutorialMgrTest, PlayersWithoutACouponGetOneForTheVipsGift) {
    Arrive();
    for (int before : {0, 5}) {
        Service<IShop>().SetCoupons(before);
        ASSERT_TRUE(TutorialMgr::Start(TutorialType::Vip));
        Engine::Run(0.5);
        EXPECT_EQ(Service<IShop>().GetCoupons(), std::max(before, 1));
        Mgr::uiMgr()->Close<TutorialPanel>(false, true);
    }
}

// All worlds use the same check; the harbour's tutorials wait until the player is there. A new tutorial needs no field in TutorialInfo, only a name.
TEST_F(TutorialMgrTest, ATutorialStartsInItsOwnWorld) {
    Arrive();
    const Tutorial sledging{{
        .type = "Sledging",
        .world = GameType::Christmas,
        .isDue = [] { return true; },
        .steps = {TutorialWords::Say("Tutorial1")},
    }};
    Tutorials().SetFinishShopTutorial(false);
    Player().GetCurrentNormalChapter()->GetChapterInfo().StarLv = 1;
    struct {
        GameType world;
        TutorialName begins;
    } const cases[] = {{GameType::Christmas, "Sledging"}, {GameType::Normal, TutorialType::Shop}};
    for (const auto& c : cases) {
        AppStatic().GameType = c.world;
        TutorialMgr::CheckStarts();
        EXPECT_TRUE(Runs(c.begins)) << EnumName(c.world);
        Mgr::uiMgr()->Close<TutorialPanel>(false, true);
    }

    Tutorials().Set("Sledging");
    EXPECT_NE(settings.store->Get("TutorialInfo")->find(R"("Sledging")"), std::string::npos) << "the tutorial is saved by its name";
    AppStatic().GameType = GameType::Christmas;
    TutorialMgr::CheckStarts();
    EXPECT_FALSE(TutorialPanel::Current()) << "it is over";
}

// The player can ask for free coins while several panels are open. These panels hide the main screen's menu.
TEST_F(TutorialMgrTest, TheVipClosesThePanelsAboveTheHarbour) {
    Arrive();
    struct {
        std::vector<const char*> open;
        bool begins;
    } const cases[] = {{{}, true}, {{"MachinePanel"}, true}, {{"MapPanel", "MachineFullPanel", "SettingsPanel"}, true}, {{"MachinePanel", "WaitingPanel"}, false}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.open.size());
        for (const char* panel : c.open) {
            game->OpenPanel(panel);
            Engine::Run(0.5);
        }
        TutorialMgr::StartVipAd();
        EXPECT_EQ(Runs(TutorialType::Vip), c.begins);
        Engine::Run(0.6);
        EXPECT_EQ(Scenes::Find("MainPanel")->Get<CanvasGroup>()->Alpha(), c.begins ? 1 : 0);
        for (const char* panel : c.open) EXPECT_EQ(IsOpen(panel), !c.begins) << panel;
        Mgr::uiMgr()->Close<TutorialPanel>(false, true);
    }
}

// The star that opens a site also brings managers, who are shown first.
TEST_F(TutorialMgrTest, TheCameraShowsTheSiteThatTheGuideExplains) {
    settings.screen = {1080, 2400};
    Arrive();
    GoToSecondChapter(0);
    DataStatic::SaveAllData();
    Arrive();
    Mgr::uiMgr()->CloseUntilMainPanel();  // close what has opened automatically in the new chapter
    struct {
        TutorialType tutorial;
        int star;
        int managers[2];
        const char* site;
    } const cases[] = {{TutorialType::OpenMarket, 1, {49, 50}, "Market/Lot"}, {TutorialType::OpenRestaurant, 3, {6, 29}, "Restaurant/Lot"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.site);
        Tutorials().Set(TutorialMgr::ScriptOf(c.tutorial)->flag, false);
        Player().GetCurrentNormalChapter()->GetChapterInfo().StarLv = c.star;
        game->OpenPanel("TaskPanel");
        std::vector<PropInfo> cards;
        for (int manager : c.managers) cards.push_back(PropInfo::GetNew(int(ePropId::ManagerSoul), 1, manager));
        TaskRewardPanel::OpenPanel(cards, c.star);
        Pointers::Click(*Scenes::Find("TaskRewardPanel")->Find("Center/Btn/ClaimBtn"));
        RunUntil([&] { return Runs(c.tutorial); }, 10);
        Engine::Run(3);
        EXPECT_LT(glm::length(TutorialPanel::Current()->Screen().PositionOf(*Scenes::Find("Town")->Find(c.site)).middle), 150);
        Mgr::uiMgr()->Close<TutorialPanel>(false, true);
    }
}

// The test checks in every frame; the game does so once a second.
TEST_F(TutorialMgrTest, NothingStartsWhileTheCameraShowsSomething) {
    Write("phone.json", R"({"notificationsAllowed": false})");
    auto sendHelicopter = [] { EvtDispatcher::Trigger(Events::OnADFinish, {EVipType::Helicopter, true}); };
    auto ask = [] { Service<IDeviceServices>().AskForNotificationPermission(); };
    struct {
        void (*show)();
        const char* next;
    } const cases[] = {{&ShowManager, "TutorialPanel"}, {&ShowManager, "LoginActivityPanel"}, {sendHelicopter, "TutorialPanel"}, {ask, "ConfirmPanel"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.next);
        Arrive();
        c.show();
        bool isGreeted = c.next == std::string_view("LoginActivityPanel");
        if (isGreeted) ActivityManager::Inst() = ActivityManager();
        Tutorials().SetFinishShopTutorial(isGreeted);
        Player().GetCurrentNormalChapter()->GetChapterInfo().StarLv = 1;
        auto begin = [&] {
            if (isGreeted) ActivityManager::Inst().InspectActivity();
            else TutorialMgr::CheckStarts();
        };
        RunUntil(&IsShowing, 1);
        RunUntil([&] {
            begin();
            EXPECT_FALSE(IsShowing() && (IsOpen("TutorialPanel") || IsOpen("LoginActivityPanel")));
            return !IsShowing() || HasFailure();
        }, 20);
        begin();
        Engine::Run(0.5);
        for (const char* panel : {"TutorialPanel", "LoginActivityPanel", "ConfirmPanel"}) EXPECT_EQ(IsOpen(panel), std::string_view(panel) == c.next) << panel;
    }
}

TEST_F(TutorialMgrTest, TheGameAsksForARatingAfterShowingAManager) {
    Write("Settings/build", "service.STORE_URL=here\nremote.MAIL_URL=there\n");
    Arrive();
    ShowManager();
    RunUntil([] { return IsOpen("RateUsPanel"); }, 5);
    EXPECT_FALSE(IsShowing());
}

// A star can bring both a new manager and a tutorial. Some tutorials move the camera back to where it was when they began, so the camera
// must have returned from the manager by then.
TEST_F(TutorialMgrTest, TheCameraReturnsBeforeATutorialStarts) {
    for (TutorialType tutorial : {TutorialType::Shop, TutorialType::Order}) {
        SCOPED_TRACE(EnumName(tutorial));
        Arrive();
        DataStatic::playerRecord()->SetIsScore(true);  // so that the game doesn't ask for a rating in between
        Engine::Run(4);
        const auto* camera = CameraMovementController::inst();
        const Vector3 before = camera->Ground();
        ShowManager();
        Engine::Run(0.9);
        EXPECT_GT(glm::distance(camera->Ground(), before), 2);
        Player().GetCurrentNormalChapter()->GetChapterInfo().StarLv = 1;
        DataStatic::playerRecord()->SetProducedSalmonNum(9);
        Tutorials().Set(TutorialMgr::ScriptOf(tutorial)->flag, false);
        RunUntil([&] { return Runs(tutorial); }, 5);
        EXPECT_LT(glm::distance(camera->Ground(), before), 0.1f);
    }
}

// Chests from the previous harbour open in the new one and cover it.
TEST_F(TutorialMgrTest, TheNewHarbourIsShownAfterItsChestsAreOpened) {
    Arrive();
    ASSERT_TRUE(TutorialMgr::Start(TutorialType::Map));
    Engine::Run(0.5);
    EvtDispatcher::Trigger(Events::OnTutorialMapInter);
    ChestOpenPanel::OpenChest(ChestType::ShopPanel_EPICCHEST);
    auto said = [] { return std::string(TutorialPanel::Current()->Script()->steps[TutorialPanel::Current()->Index()].text); };
    Engine::Run(6);
    EXPECT_EQ(said(), "");
    Mgr::uiMgr()->Close<ChestOpenPanel>();
    Engine::Run(1);
    EXPECT_EQ(said(), "TutorialMap1");
}
