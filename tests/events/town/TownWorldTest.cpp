// The town's scene: residents, vehicles, and what the player sees of the progress.
#include "../../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "core/TimeUtils.h"
#include "core/components/GridLayoutGroup3DCom.h"
#include "data/records/PropInfo.h"
#include "data/records/TownInfo.h"
#include "engine/nav/NavAgent.h"
#include "engine/render/WorldCamera.h"
#include "engine/scene/Need.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widget.h"
#include "events/shared/BattlePassPanel.h"
#include "events/town/TownBuildingCom.h"
#include "events/town/TownBuildingPanel.h"
#include "events/town/TownBuildingsFullPanel.h"
#include "events/town/TownModel.h"
#include "events/town/TownServiceCom.h"
#include "events/town/TownResident.h"
#include "events/town/TownTransportCom.h"
#include "framework/ui/widgets/AdvanceButton.h"
#include "models/DataStatic.h"
#include "models/ManagerModel.h"
#include "models/PlayerModel.h"
#include "models/interfaces/IShop.h"
#include "shop/ShopModel.h"
#include "shop/WorldOffers.h"
#include "ui/pieces/EVipType.h"
#include "ui/pieces/OpenShop.h"
#include "world/presentation/SpeechBubbles.h"
#include "world/presentation/TimerBubbles.h"

struct TownWorldTest : HarbourTest {
    void Enter() {
        DataStatic::player()->ChangeChapter(GameType::Town, 1);
        RunUntil([] { return IsOpen("TownMainPanel") && !IsOpen("SceneQuickChangePanel"); }, 30);
    }
    // Builds the first house and stays away for an hour. Returns the town money that the player had before the absence.
    BigInteger ComeBackAfterAnHour() {
        Town().GetTownBuildingModel(1)->SetLevel(1);
        Enter();
        Engine::Run(2);
        BigInteger before = DataStatic::player()->GetTownMoney();
        Engine::Pause();
        Engine::Resume(3600);
        Engine::Run(1);
        return before;
    }
    static TownModel& Town() { return TownModel::Current(); }
    static void BuildAll() {
        for (const auto& house : Town().GetAllBuildingModels()) house->SetLevel(1);
    }
    static GameObject* Centre() { return Scenes::Find("Models")->Find("Building/TownBuilding/" + Town().ServiceName()); }
};

// Ten minutes with all houses. No resident stands still for more than 12 seconds or is run over, and vehicles never jump where they can be seen.
TEST_F(TownWorldTest, ResidentsAndVehiclesKeepMovingSafely) {
    Town().SetLv(2);
    BuildAll();
    Enter();
    std::map<TownResident*, int> still, away;
    std::map<TownTransportCom*, Vector3> before;
    size_t most = 0;
    auto isHidden = [](Vector3 at) { return at.z < -85 || at.x < -190 || at.z > 90; };  // in a tunnel
    for (int second = 0; second < 600; ++second) {
        for (int frame = 0; frame < 30; ++frame) {
            Engine::Step(1.0 / 30);
            for (auto* transport : Scenes::FindAll<TownTransportCom>()) {
                Vector3 now = transport->Object()->LocalPosition(), last = before.try_emplace(transport, now).first->second;
                float way = glm::length(now - last);
                if (!isHidden(last) && way > 5) ADD_FAILURE() << transport->Object()->Name() << " jumps " << way << " m in second " << second;
                before[transport] = now;
                for (auto* who : Scenes::FindAll<TownResident>()) {
                    Vector3 at = transport->Object()->ToLocal(who->Object()->Position());
                    if (way > 0.05f && std::abs(at.x) < 0.8f && std::abs(at.z) < 3) ADD_FAILURE() << transport->Object()->Name() << " runs over a resident at " << who->Object()->Position().x << ", " << who->Object()->Position().z << ", second " << second;
                }
            }
        }
        auto out = Scenes::FindAll<TownResident>();
        most = std::max(most, out.size());
        for (auto* who : out) {
            still[who] = who->IsStopped() ? still[who] + 1 : 0;
            Vector3 door = who->GetBuildingEnter() - who->Object()->Position();
            bool looksAway = still[who] > 0 && glm::dot(glm::normalize(door), who->Object()->Forward()) < 0.7f;
            away[who] = looksAway ? away[who] + 1 : 0;
            if (away[who] > 1) ADD_FAILURE() << "a waiting resident faces away from the door in second " << second;
        }
        for (auto [who, seconds] : still)
            if (seconds > 12) ADD_FAILURE() << "a resident stands still for too long in second " << second, still[who] = 0;
        if (HasFailure()) return;
    }
    EXPECT_GT(most, 20u);
}

// A gift in the pass enlarges the centre, so that all houses can be built. The centre's new look is shown after the pass has closed.
TEST_F(TownWorldTest, CentreGrowsAfterThePassHasClosed) {
    Enter();
    for (const auto& house : Town().GetAllBuildingModels()) house->SetPiece(100);
    auto isShown = [](int look) { return Centre()->Child(look)->ActiveSelf(); };
    ASSERT_TRUE(isShown(1));
    BattlePassPanel::OpenUI(-1, false);
    Engine::Run(1);
    DataStatic::player()->AddProp(PropInfo::GetNew(int(ePropId::TownCenterBuildingUpgrade), 1), true);
    Engine::Run(3);
    EXPECT_EQ(Town().Lv(), 2);
    EXPECT_TRUE(isShown(1));
    Mgr::uiMgr()->Close<BattlePassPanel>();
    Engine::Run(5);
    EXPECT_TRUE(isShown(2));
    EXPECT_FALSE(isShown(1));
    EXPECT_FALSE(Need<GameObject>(Scenes::Find("TownMainPanel"), "Mask")->ActiveSelf()) << "taps on the town work again";
    for (const auto& house : Town().GetAllBuildingModels()) EXPECT_TRUE(house->CanBuild()) << house->Id();
}

// The list of houses opens the pass, which has a gift that enlarges the centre. When the pass closes, the list must show which houses can
// be built now.
TEST_F(TownWorldTest, HouseListFollowsTheSizeOfTheCentre) {
    Enter();
    for (const auto& house : Town().GetAllBuildingModels()) house->SetPiece(100);
    auto* list = Mgr::uiMgr()->Add<TownBuildingsFullPanel>();
    auto canBuild = [list] { return Need<AdvanceButton>(list->m_go(), "ScrollView/Content/Row5/BuildBtn")->interactable(); };
    EXPECT_FALSE(canBuild());
    DataStatic::player()->AddProp(PropInfo::GetNew(int(ePropId::TownCenterBuildingUpgrade), 1), true);
    EXPECT_TRUE(canBuild());
}

TEST_F(TownWorldTest, HouseAtItsHighestLevelShowsMax) {
    BuildAll();
    Enter();
    TownBuildingModel& done = *Town().GetTownBuildingModel(1);
    done.SetLevel(done.MaxLv());
    Mgr::uiMgr()->Add<TownBuildingsFullPanel>();
    Engine::Run(1);
    for (int row : {1, 2}) {
        SCOPED_TRACE(row);
        const std::string card = fmt::format("TownBuildingsFullPanel/ScrollView/Content/Row{}/", row);
        EXPECT_EQ(Shown(card + "Built/MaxText/Text"), row == 1 ? "Max" : "");
        EXPECT_EQ(Widget(card + "BuildBtn")->ActiveInHierarchy(), row > 1);
    }
    Mgr::uiMgr()->Close<TownBuildingsFullPanel>();
    for (auto* house : Scenes::FindAll<TownBuildingCom>())
        if (house->GetData() == &done) TownBuildingPanel::AddPanel(*house);
    Engine::Run(1);
    EXPECT_EQ(Shown("TownBuildingPanel/MainBg/TownBuildingUIShowItem/Built/MaxText/Text"), "Max");
}

TEST_F(TownWorldTest, PricesThatAreTooHighLeadToWhatIsMissing) {
    struct : IShopPanel {
        void OpenUI(const std::string& shopId, const std::string&) override { opened = shopId; }
        std::string opened;
    } shop;
    Town().GetTownBuildingModel(1)->SetLevel(1);
    Enter();
    DataStatic::player()->SetConstructionPoints(0, false);
    OpenShop("BuildingCard1", "test");
    Engine::Run(1);
    SetService<IShopPanel>(&shop);
    GameObject* buy = nullptr;
    for (Button* button : Scenes::Find("ShopPanel")->GetAllInChildren<Button>())
        if (!buy && button->Object()->Parent()->Find("TownBg")) buy = button->Object()->Parent()->Find("GetBtn");
    ASSERT_TRUE(buy);
    Pointers::Tap(*buy);
    EXPECT_EQ(std::exchange(shop.opened, ""), "CPoint1") << "pieces of a house cost building points";
    Mgr::uiMgr()->CloseUntilMainPanel();
    Engine::Run(1);
    // The first house is built, the second one lacks pieces, and the fifth one needs a larger centre.
    for (auto [house, missing] : {std::pair(1, "CPoint1"), {2, "BuildingChest"}, {5, ""}}) {
        Mgr::uiMgr()->Add<TownBuildingsFullPanel>();
        Engine::Run(1);
        Pointers::Tap(*Widget(fmt::format("TownBuildingsFullPanel/ScrollView/Content/Row{}/BuildBtn", house)));
        EXPECT_EQ(std::exchange(shop.opened, ""), missing) << house;
        EXPECT_EQ(IsOpen("BattlePassPanel"), house == 5) << "the pass has a gift that enlarges the centre";
        Mgr::uiMgr()->CloseUntilMainPanel();
        Engine::Run(1);
    }
}

// A house that is built from the list may be outside the screen.
TEST_F(TownWorldTest, CameraShowsAHouseBuiltFromTheList) {
    DataStatic::player()->AddProp(PropInfo::GetNew(int(ePropId::TownCenterBuildingUpgrade), 1), true);
    Enter();
    for (auto* house : Scenes::FindAll<TownBuildingCom>()) {
        house->GetData()->SetPiece(100);
        auto* list = Mgr::uiMgr()->Add<TownBuildingsFullPanel>();
        Engine::Run(1);
        Need<AdvanceButton>(list->m_go(), fmt::format("ScrollView/Content/Row{}/BuildBtn", house->GetData()->Id()))->OnClick()();
        EXPECT_TRUE(house->GetData()->IsUnlock());
        Mgr::uiMgr()->Close<TownBuildingsFullPanel>();
        Engine::Run(1);
        Vector2 off = glm::abs(WorldCamera::Active()->WorldToScreen(house->Object()->Position()) - settings.screen / 2.0f);
        EXPECT_TRUE(off.x < 180 && off.y < 300) << house->Object()->Name() << ' ' << off.x << ' ' << off.y;
    }
}

// The player leaves the town while the centre grows. The second time, the whole game ends.
TEST_F(TownWorldTest, PlayerCanLeaveWhileTheCentreGrows) {
    Enter();
    Scenes::FindFirst<TownServiceCom>()->PlayTownCenterUpgrade();
    Engine::Run(1);
    DataStatic::player()->ChangeChapter(GameType::Normal, -1);
    RunUntil([] { return InHarbour(); }, 30);
    Enter();
    Scenes::FindFirst<TownServiceCom>()->PlayTownCenterUpgrade();
    Engine::Run(1);
}

TEST_F(TownWorldTest, PaysAnAbsenceOnReturn) {
    BigInteger before = ComeBackAfterAnHour();
    ASSERT_TRUE(IsOpen("OfflinePanel"));
    EXPECT_EQ(Town().OfflineReward(), 10);
    Need<Button>(Scenes::Find("OfflinePanel"), "Bottom/Continue")->OnClick()();
    EXPECT_EQ(DataStatic::player()->GetTownMoney() - before, 10);
    EXPECT_EQ(Town().OfflineReward(), 0);
    Engine::Run(1);
    DataStatic::player()->ChangeChapter(GameType::Normal, -1);
    RunUntil([] { return InHarbour(); }, 30);
}

// The first house has a full cycle. The second one's manager has collected two cycles, and its third cycle is half over.
TEST_F(TownWorldTest, PaysReadyAndNewIncomeAfterEachAbsence) {
    for (int id : {1, 2}) Town().GetTownBuildingModel(id)->SetLevel(1);
    TownBuildingModel& second = *Town().GetTownBuildingModel(2);
    second.Manager()->SetUsedCardNum(1);
    second.Manager()->SetLv(12);
    ASSERT_TRUE(second.IsAutoReward());
    Enter();
    struct {
        const char* what;
        double seconds;
        int zone, rounds;
        bool isDoubled = false;
    } cases[] = {{"a call", 10, 0, 2},
                 {"a glance at another app", 0, 0, 2},
                 {"the same, while guests pay twice", 0, 0, 2, true},
                 {"nearly two minutes", 118, 0, 2},
                 {"an hour", 3600, 0, 5},
                 {"an hour in which summer time ends", 3600, -60, 5},
                 {"an hour in which summer time begins", 3600, 0, 5},
                 {"a short flight west", 3600, -420, 5},
                 {"back east, and no time to wait there", 60, 0, 2},
                 {"a night", 30000, 0, 8},
                 {"a clock that was set back", -5000, 0, 2}};
    for (const auto& c : cases) {
        WorldOffers::SetLastRevenueADTime(GameType::Town, TimeUtils::GetDateTime().AddSeconds(c.isDoubled ? 600 : -86400));
        Engine::Run(4);
        int each = second.GetIncome(), till = Town().GetTownBuildingModel(1)->GetIncome();
        Town().BuildingInfo(1).operationTime = 1e5f;
        Town().BuildingInfo(2).operationTime = 600;
        Town().BuildingInfo(2).rewardTimes = 2;
        BigInteger before = DataStatic::player()->GetTownMoney();
        Engine::Pause();
        Clock::SetZone(c.zone);
        Clock::PushCalendar(c.seconds);
        Engine::Resume(0);
        EXPECT_EQ(IsOpen("OfflinePanel"), c.seconds >= 120) << c.what;
        if (IsOpen("OfflinePanel")) Need<Button>(Scenes::Find("OfflinePanel"), "Bottom/Continue")->OnClick()();
        EXPECT_EQ((DataStatic::player()->GetTownMoney() - before).ToInt(), till + c.rounds * each) << c.what;
        EXPECT_EQ(Town().GetCurrentIncome(), 0) << c.what;
        Engine::Run(1);
    }
}

// After an absence, the money bubble is created before the ring.
TEST_F(TownWorldTest, MoneyBubbleIsInFrontOfTheTimeRing) {
    Town().GetTownBuildingModel(1)->SetLevel(1);
    Town().Info().lastLogOnTime = TimeUtils::GetDateTimeStr(TimeUtils::GetDateTime().AddSeconds(-3600));
    Enter();
    Engine::Run(125);
    auto* till = Scenes::FindFirst<TownCoinBubble>();
    auto* ring = Scenes::FindFirst<TownCircleTimeBubble>();
    ASSERT_TRUE(till && ring);
    EXPECT_GT(till->Object()->SiblingIndex(), ring->Object()->SiblingIndex());
}

// The player watches a video to double the reward, and is away for another hour during the video: the income of both hours is doubled.
TEST_F(TownWorldTest, LeavingDuringTheVideoCostsNothing) {
    BigInteger before = ComeBackAfterAnHour();
    Need<Button>(Scenes::Find("OfflinePanel"), "Bottom/Top/Bg/Bottom/ButtonSet/AdPassBtn")->OnClick()();
    Engine::Run(1);
    ASSERT_TRUE(IsOpen("VideoPanel"));
    Engine::Pause();
    Engine::Resume(3600);
    Engine::Run(12);
    EXPECT_FALSE(IsOpen("OfflinePanel"));
    EXPECT_EQ(DataStatic::player()->GetTownMoney() - before, 2 * 20);
}

// The airship's offer ends together with its flight.
TEST_F(TownWorldTest, AirshipCrossesTheTownInAMinute) {
    Enter();
    Tracked ear;
    double came = 0, gone = 0;
    auto note = [](double& when) {
        return [&when](const EventArgs& args) {
            if (args.Get<EVipType>(0) == EVipType::TownPuffer) when = Clock::Now();
        };
    };
    EvtDispatcher::AddListener(Events::OnShowHelicopter, {&ear, note(came)});
    EvtDispatcher::AddListener(Events::OnADFinish, {&ear, note(gone)});
    RunUntil([&] { return gone > 0; }, 180);
    EXPECT_NEAR(gone - came, 60, 0.1);
}

// The partner's free chests are renewed each day, even if the game is never closed.
TEST_F(TownWorldTest, NewDayRenewsFreeChestsInTheTown) {
    ShopModel::Inst()->GrantPurchase(ePropId::TownBusinessPartner);
    Enter();
    for (int left : {2, 1, 0}) {
        WorldOffers::TakePartnerChest();
        EXPECT_EQ(WorldOffers::PartnerChests(), left);
    }
    OpenShop("BuildingChest", "test");
    Engine::Run(1);
    auto cell = [] {
        for (Text* name : Scenes::Find("ShopPanel")->GetAllInChildren<Text>(false))
            if (name->Object()->Name() == "Desc" && name->GetText() == ShopModel::Inst()->GetShopItemInfoByShopId("BuildingChest")->GetLocalizationName()) return name->Object()->Parent();
        return (GameObject*)nullptr;
    };
    ASSERT_TRUE(cell());
    EXPECT_TRUE(cell()->Find("GetBtn")->ActiveSelf()) << "a chest costs gems when no free one is left";
    Clock::PushCalendar(86400);
    Engine::Run(2);
    EXPECT_EQ(WorldOffers::PartnerChests(), 3);
    EXPECT_FALSE(cell()->Find("GetBtn")->ActiveSelf());
    EXPECT_TRUE(cell()->Find("RewardBtn")->ActiveSelf());
}

// The resident waits inside, and leaves by the door.
TEST_F(TownWorldTest, ResidentsWaitInsideAHouseWithoutAQueue) {
    Town().GetTownBuildingModel(1)->SetLevel(1);
    Enter();
    auto* house = Scenes::FindFirst<TownBuildingCom>();
    house->Object()->GetInChildren<GridLayoutGroup3DCom>()->Destroy();
    TownResident* guest = nullptr;
    auto isInside = [&](TownResident* who) { return glm::distance(who->Object()->Position(), house->GetIdlePosition()) < 0.01f; };
    RunUntil([&] {
        for (auto* who : Scenes::FindAll<TownResident>())
            if (isInside(who)) guest = who;
        return guest != nullptr;
    }, 60);
    ASSERT_TRUE(guest);
    EXPECT_EQ(Scenes::FindAll<TownResident>().size(), 1u) << "a bus brings one resident of each house";
    Engine::Run(4.5);
    EXPECT_TRUE(isInside(guest));
    Engine::Run(1);
    EXPECT_LT(glm::distance(guest->Object()->Position(), house->GetEnterPosition()), 4);
    RunUntil([&] { return !guest->IsVisiting(); }, 90);
    RunUntil([&] { return guest->IsVisiting() && guest->GetAgent()->IsWalking(); }, 12 * 15 + 30);
}
