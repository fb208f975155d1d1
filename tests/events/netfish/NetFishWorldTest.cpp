// The world of net fishing as it is played: rounds, the net, and the end of a round.
#include "../../../tools/player/EnterWorld.h"
#include "../../../tools/player/GrownNetFish.h"
#include "../../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "engine/physics/Collider.h"
#include "engine/render/Model.h"
#include "engine/render/WorldCamera.h"
#include "engine/scene/Need.h"
#include "engine/scene/Scene.h"
#include "engine/ui/UiResources.h"
#include "engine/ui/Widget.h"
#include "events/netfish/NetFishClicks.h"
#include "events/netfish/NetFishCom.h"
#include "events/netfish/NetFishGenerate.h"
#include "events/netfish/NetFishMainPanel.h"
#include "events/netfish/NetFishManagerCom.h"
#include "events/netfish/NetFishNetCom.h"
#include "events/netfish/NetFishPoolCom.h"
#include "events/netfish/NetFishRewardPanel.h"
#include "events/netfish/NetFishRound.h"
#include "events/netfish/NetFishTopPanel.h"
#include "events/netfish/NetFishUpgradePanel.h"
#include "models/DataStatic.h"
#include "models/ManagerModel.h"
#include "models/OfflineTimeCounter.h"
#include "models/PlayerModel.h"
#include "shop/ShopModel.h"
#include "shop/WorldOffers.h"
#include "ui/dialogs/DetailsPanel.h"
#include "ui/dialogs/OfflinePanel.h"
#include "ui/pieces/LeavePanel.h"
#include "ui/pieces/PromptPopPanel.h"
#include "world/presentation/CameraMovementController.h"
#include "world/presentation/SpeechBubbles.h"

struct NetFishWorldTest : HarbourTest {
    using State = NetFishManagerCom::NetFishState;
    void SetUp() override {
        HarbourTest::SetUp();
        EnterWorld(GameType::NetFish);
        round = Scenes::FindFirst<NetFishManagerCom>();
    }
    static PlayerModel& player() { return *DataStatic::player(); }
    static void Trigger(Events event) { EvtDispatcher::Trigger(event); }
    int Caught() const {
        int count = 0;
        for (const NetFishRecordInfo& fish : round->GetPlayingRecordFish()) count += fish.caught;
        return count;
    }
    static void PressStart() { Need<Button>(Mgr::uiMgr()->Get<NetFishMainPanel>()->m_go(), "Bottom/MainMenu/BottomButton/Start/StartBtn")->OnClick()(); }
    // Swipes over the world, and returns whether the camera has moved.
    static bool CanMoveCamera() {
        Vector3 before = WorldCamera::Active()->Object()->Position();
        const Vector2 middle = WorldCamera::Active()->WorldToScreen(CameraMovementController::inst()->Ground());
        for (auto [kind, way] : {std::pair(PointerInput::Kind::Down, 0), {PointerInput::Kind::Move, 60}, {PointerInput::Kind::Move, 120}, {PointerInput::Kind::Up, 120}}) {
            Input::Push({kind, 0, middle + Vector2(way, 0)});
            Engine::Run(0.05);
        }
        Engine::Run(1);
        return glm::distance(WorldCamera::Active()->Object()->Position(), before) > 1;
    }
    NetFishManagerCom* round = nullptr;
};

TEST_F(NetFishWorldTest, KeepsCaughtFishInThePoolDuringARound) {
    auto* pool = Scenes::FindFirst<NetFishPoolCom>();
    Trigger(Events::OnNetFishClickPlay);
    size_t shown = 0;
    while (round->CurrentState() != State::Idle) {
        Trigger(Events::OnNetFishClickPull);
        Engine::Run(0.2);
        shown = std::max(shown, pool->UsingFish().size());
    }
    EXPECT_GT(Caught(), 4);
    EXPECT_GT(shown, 3u);
    RunUntil([] { return IsOpen("NetFishRewardPanel") || Scenes::FindFirst<NetFishPoolCom>()->UsingFish().empty(); }, 3);
    EXPECT_TRUE(IsOpen("NetFishRewardPanel")) << "fish stay in the pool until the reward panel covers them";
    Engine::Run(3);
    // Fish that were flying to the pool when the round ended must not stop in the air.
    std::map<NetFishCom*, float> places;
    for (NetFishCom* fish : Scenes::FindAll<NetFishCom>()) places[fish] = fish->Object()->Position().x;
    Engine::Run(0.1);
    for (NetFishCom* fish : Scenes::FindAll<NetFishCom>()) EXPECT_NE(fish->Object()->Position().x, places[fish]) << fish->Object()->Path();
}

TEST_F(NetFishWorldTest, ComputesTheSecondsThatAFishNeeds) {
    EXPECT_NEAR(NetFishCom::SecondsFrom(-63.5f, -63.5f, 1), 21.17, 0.01);
    EXPECT_NEAR(NetFishCom::SecondsFrom(-63.5f, -63.5f, 2), 11.55, 0.01);  // double speed, as in the rush
}

// Wide windows show where new fish begin.
TEST_F(NetFishWorldTest, NewFishGrowBeforeTheyReachTheNet) {
    const auto& fish = Scenes::FindFirst<NetFishGenerate>()->UsingFish();
    const std::set<NetFishCom*> known(fish.begin(), fish.end());
    RunUntil([&] { return !known.contains(fish.back()); }, 10);
    const GameObject& newest = *fish.back()->Object();
    EXPECT_LT(newest.LocalScale().x, 0.1f);
    RunUntil([&] { return newest.Position().x > -20; }, 10);
    EXPECT_EQ(newest.LocalScale(), Vector3(1));
}

// Each level of the ropes' manager makes the net wider, in its collider and in its look.
TEST_F(NetFishWorldTest, WidensTheNetWithEachLevelOfItsManager) {
    GameObject* net = Scenes::FindFirst<NetFishNetCom>()->Object();
    ManagerModel& ropes = *player().GetManagerAt(eManagerType::NetFishLines, 0);
    ropes.SetUsedCardNum(1);
    float caught = 0, seen = 0;
    for (int level = 1; level <= 10; ++level) {
        ropes.SetLv(level);
        EvtDispatcher::Trigger(Events::OnManagerLvChange, {&ropes});
        int kind = player().GetNetFishLinesLevel();
        auto* box = Need<BoxCollider>(net, fmt::format("Level{}/NetTrigger", kind));
        auto* mesh = Need<GameObject>(net, fmt::format("Rig/Sling/Net{}", kind));
        EXPECT_TRUE(mesh->ActiveInHierarchy());
        float width = box->Size().x * box->Object()->WorldScale().x, drawn = mesh->WorldScale().x;
        EXPECT_GT(width, std::exchange(caught, width)) << level;
        EXPECT_GT(drawn, std::exchange(seen, drawn)) << level;
    }
}

// Whatever the speed of the pull, the net catches for 0.1 seconds.
TEST_F(NetFishWorldTest, CatchesForATenthOfASecondPerPull) {
    auto* net = Scenes::FindFirst<NetFishNetCom>();
    double begun = 0, opened = 0, closed = 0;
    net->pullingBefore.Add({NoOwner, [&] { opened = Clock::Now() - begun; }});
    net->pullingOver.Add({NoOwner, [&] { closed = Clock::Now() - begun; }});
    net->UpdatePullingSpeed(1.2f);
    net->OnGameStateChange(State::Reward);
    begun = Clock::Now();
    EXPECT_NEAR(net->Pull(), 0.75, 0.01);
    Engine::Run(1);
    EXPECT_NEAR(opened, 0.15, 0.02);
    EXPECT_NEAR(closed, 0.25, 0.04);
}

// If a round is left before it begins, the player loses the ticket. The result is still shown, but only once.
TEST_F(NetFishWorldTest, EndsARoundThatIsLeftBeforeItBegins) {
    Engine::Run(2);
    ASSERT_EQ(player().GetNetFishTicket(), 2);
    PressStart();
    Engine::Run(0.3);
    Trigger(Events::OnNetFishGameFinish);
    EXPECT_EQ(round->CurrentState(), State::Idle);
    Engine::Run(0.5);
    EXPECT_EQ(round->CurrentState(), State::Idle);
    EXPECT_FALSE(IsOpen("NetFishRewardPanel"));
    Engine::Run(1);
    EXPECT_TRUE(IsOpen("NetFishRewardPanel"));
    EXPECT_EQ(player().GetNetFishTicket(), 1);
    EXPECT_EQ(WorldOffers::NetFishFreeTicketCount(), 0);
    Mgr::uiMgr()->Close<NetFishRewardPanel>();
    RunUntil([] { return !IsOpen("NetFishRewardPanel"); }, 2);
    EXPECT_FALSE(round->IsBusy());
    PressStart();
    Engine::Run(1);
    EXPECT_EQ(round->CurrentState(), State::Playing);
    Engine::Run(40);
    EXPECT_TRUE(IsOpen("NetFishRewardPanel"));
}

TEST_F(NetFishWorldTest, OffersNoPearlsWhenEverythingIsUpgraded) {
    const GameObject& menu = *Mgr::uiMgr()->Get<NetFishMainPanel>()->m_go();
    const GameObject *guest = Need<GameObject>(&menu, "Center/RightMenu/Activity/Pearl"), *pack = Need<GameObject>(&menu, "Bottom/LeftMenu/WelcomePackNode");
    RunUntil([&] { return guest->ActiveSelf(); }, 40);
    EXPECT_TRUE(pack->ActiveSelf());
    GrowNetFish();
    Engine::Run(2);
    EXPECT_FALSE(guest->ActiveSelf());
    EXPECT_FALSE(pack->ActiveSelf());
    for (int second = 0; second < 300; ++second) {
        Engine::Run(1);
        ASSERT_FALSE(guest->ActiveSelf()) << second;
    }
    player().SetNetFishPearl(7, false);
    EXPECT_FALSE(Widget("NetFishTopPanel/Top/Currency/Pearl/AddBtn")->ActiveSelf());
    OfflinePanel* back = Mgr::uiMgr()->Add<OfflinePanel>();
    back->SetGameType(GameType::NetFish);
    back->SetData(60);
    EXPECT_FALSE(Widget("OfflinePanel/Bottom/Top/Bg/Bottom/ButtonSet")->ActiveSelf()) << "double pearls aren't offered";
    EXPECT_TRUE(Widget("OfflinePanel/Bottom/Continue")->ActiveInHierarchy());
}

// The day's free ticket is given only once, even if the player returns several times or leaves the game open.
TEST_F(NetFishWorldTest, GivesOneFreeTicketADay) {
    auto comeBack = [] {
        Engine::Pause();
        Engine::Resume(0);
        Engine::Run(2);
    };
    Engine::Run(2);
    EXPECT_EQ(player().GetNetFishTicket(), 2);  // a new player's ticket, and the day's free one
    comeBack();
    EXPECT_EQ(player().GetNetFishTicket(), 2);
    Clock::PushCalendar(86400);
    Engine::Run(2);
    EXPECT_EQ(player().GetNetFishTicket(), 3);
    comeBack();
    EXPECT_EQ(player().GetNetFishTicket(), 3);
    ShopModel::Inst()->GrantPurchase(ePropId::NetFishPartner);
    Engine::Run(2);
    int firstDay = player().GetNetFishTicket() - 3;
    Clock::PushCalendar(86400);
    Engine::Run(2);
    EXPECT_GT(firstDay, 1) << "the partner's tickets are also given on the day of the purchase";
    EXPECT_EQ(player().GetNetFishTicket() - 3, 2 * firstDay) << "the partner gives as many tickets each day";
}

// Fish also count if the last pull catches them after the time is up.
TEST_F(NetFishWorldTest, WaitsForANetThatWentOutInTime) {
    Trigger(Events::OnNetFishClickPlay);
    RunUntil([&] { return round->CurrentState() == State::Playing && round->NormalTime().LeftTime() < 0.1f; }, 40);
    bool isCaught = false;
    EvtDispatcher::AddListener(Events::OnNetFishGameCaught, {NoOwner, [&] { isCaught = true; }});
    Trigger(Events::OnNetFishClickPull);
    Engine::Run(0.2);
    EXPECT_TRUE(round->IsTimeUp());
    EXPECT_EQ(round->CurrentState(), State::Playing);
    RunUntil([&] { return isCaught; }, 1);
    Engine::Run(0.05);
    EXPECT_EQ(round->CurrentState(), State::Idle);
}

// The panel pays the rewards one by one while it shows them, and the rest when it closes.
TEST_F(NetFishWorldTest, PaysAllRewardsWhenTheResultIsClosedEarly) {
    auto result = std::make_shared<NetFishRound>(std::vector<NetFishRecordInfo>{{2, 26}});
    result->SaveAsOwed();
    NetFishRewardPanel::OpenPanel(result);
    Engine::Run(1);
    int pearls = player().GetNetFishPearl();
    Mgr::uiMgr()->Close<NetFishRewardPanel>(false, true);
    Engine::Run(0.5);
    EXPECT_EQ(player().GetNetFishPearl(), pearls + 8 + 26) << "the score's pearls and those of the catch are paid";
}

TEST_F(NetFishWorldTest, PaysTheGemsForASpeciesOnce) {
    NetFishModel::Inst().SetFishUnlock(0);
    int gems = player().GetGem();
    for (int visit : {1, 2}) {
        CFramework::UIObject* book = Mgr::uiMgr()->Add(*CFramework::FindPanel("NetFishCollectPanel"), false);
        Engine::Run(1);
        for (int tap : {1, 2}) {
            Need<Button>(book->m_go(), "Root/List/Content/Row1/CollectBtn")->OnClick()();
            EXPECT_EQ(player().GetGem() - gems, NetFishModel::Inst().GetNetFishCollectionReward(0)) << "tap " << tap << " during visit " << visit;
        }
        Mgr::uiMgr()->Close(book, false, true);
        Engine::Run(1);
    }
}

TEST_F(NetFishWorldTest, AsksBeforeBackEndsARound) {
    auto back = [] {
        Input::PushKey(Key::Back);
        Engine::Run(0.1);
        bool isAsked = IsOpen("LeavePanel");
        Mgr::uiMgr()->Close<LeavePanel>(false, true);
        Engine::Run(0.5);
        return isAsked;
    };
    EXPECT_TRUE(back()) << "the back key asks before the player leaves the world";
    Trigger(Events::OnNetFishClickPlay);
    Engine::Run(2);
    EXPECT_TRUE(back()) << "the back key asks before the player ends the round";
    Trigger(Events::OnNetFishGameFinish);
    EXPECT_FALSE(back()) << "the back key asks nothing between a round's end and its result";
    RunUntil([] { return IsOpen("NetFishRewardPanel"); }, 2);
}

// When the player has closed a round's result, a worker's bubble can suggest upgrading the luck manager. It disappears when the next round begins.
TEST_F(NetFishWorldTest, HidesTheLuckBubbleDuringARound) {
    auto isHinted = [] {
        auto* hint = Mgr::uiMgr()->Get<NetFishMainPanel>()->m_go()->GetInChildren<DialogBubble>();
        return hint && hint->Object()->ActiveInHierarchy();
    };
    Trigger(Events::OnNetFishClickPlay);
    Engine::Run(1);
    Trigger(Events::OnNetFishGameFinish);
    RunUntil([] { return IsOpen("NetFishRewardPanel"); }, 2);
    Engine::Run(1);
    EXPECT_FALSE(isHinted());
    for (int panels = 0; panels < 5 && !Mgr::uiMgr()->TopLayerIsMainPanel(); ++panels) {
        Mgr::uiMgr()->Close(Mgr::uiMgr()->GetTopLayer(), false, true);
        Engine::Run(1);
    }
    EXPECT_TRUE(isHinted());
    EXPECT_TRUE(CanMoveCamera()) << "the player can look around after a round";
    Trigger(Events::OnNetFishClickPlay);
    Engine::Run(2);
    EXPECT_FALSE(isHinted());
}

TEST_F(NetFishWorldTest, PenguinsWithASignGiveTheHint) {
    Tracked ear;
    DialogBubbleInfo* sign = nullptr;
    EvtDispatcher::AddListener(Events::OnAddDialogBubble, {&ear, [&](const EventArgs& args) { sign = args.Get<DialogBubbleInfo*>(0); }});
    Scenes::FindFirst<NetFishNetCom>()->OnLevelUp();
    Engine::Run(0.1);
    Trigger(Events::OnBackToMain);
    ASSERT_TRUE(sign);
    for (std::string penguin : {"hauler_1", "hauler_2", "hauler_3", "hauler_4"}) {
        sign->target->Get<Model>()->SetModel(penguin);
        sign->onTap();
        std::string speaker = Widget("ManagerRoastPanel/Manager")->Get<Image>()->SpriteName();
        EXPECT_EQ(speaker, "RoastManager/" + penguin);
        EXPECT_TRUE(UiResources::Get().HasSprite(speaker)) << speaker;
        Mgr::uiMgr()->CloseUntilMainPanel();
    }
}

TEST_F(NetFishWorldTest, HidesTheOystersPearlUntilTheNextDay) {
    auto* oyster = Scenes::FindFirst<NetFishPearlOysterClickCom>();
    auto isThere = [oyster] { return Need<GameObject>(oyster->Object(), "Look/Pearl")->ActiveSelf(); };
    EXPECT_TRUE(isThere());
    int pearls = player().GetNetFishPearl();
    for (int i = 0; i < 2; ++i) {
        oyster->OnClick();
        Engine::Run(1.1);  // once a second, the oyster checks whether it has a pearl
    }
    EXPECT_EQ(player().GetNetFishPearl(), pearls + 10);
    EXPECT_FALSE(isThere());
    Clock::PushCalendar(86400);
    Engine::Run(1.1);
    EXPECT_TRUE(isThere());
}

// Panels can also open during a round, for example when the player taps the crab.
TEST_F(NetFishWorldTest, HidesTheCatchCountersBelowAPanel) {
    auto isCounted = [] { return Mgr::uiMgr()->Get<NetFishTopPanel>()->m_go()->Find("Top/LeftMenu/Common")->ActiveInHierarchy(); };
    Trigger(Events::OnNetFishClickPlay);
    Engine::Run(1);
    EvtDispatcher::Trigger(Events::OnNetFishGameCaught, {std::make_shared<NetFishManagerCom::Catch>(NetFishManagerCom::Catch{{0, 1}})});
    EXPECT_TRUE(isCounted());
    auto* sheet = Mgr::uiMgr()->Add<NetFishUpgradePanel>();
    Engine::Run(1);
    EXPECT_FALSE(isCounted());
    Mgr::uiMgr()->Close(sheet, false, true);
    Engine::Run(1);
    EXPECT_TRUE(isCounted());
}

TEST_F(NetFishWorldTest, StopsTimeAndFishDuringAPause) {
    Trigger(Events::OnNetFishClickPlay);
    Engine::Run(3);
    float left = round->NormalTime().LeftTime();
    EvtDispatcher::Trigger(Events::OnNetFishGamePause, {true});
    std::vector<Vector3> places;
    auto swimming = Scenes::FindFirst<NetFishGenerate>()->UsingFish();
    auto* mouth = Scenes::FindFirst<NetFishNetCom>()->Object()->GetInChildren<BoxCollider>(true);
    swimming.at(0)->Object()->SetPosition(mouth->Object()->ToWorld(mouth->Center()));  // put the fish where the net would catch it without the pause
    for (NetFishCom* fish : swimming) places.push_back(fish->Object()->Position());
    Trigger(Events::OnNetFishClickPull);
    Engine::Run(20);
    EXPECT_EQ(round->NormalTime().LeftTime(), left);
    EXPECT_EQ(Caught(), 0);
    for (size_t i = 0; i < swimming.size(); ++i) EXPECT_EQ(swimming[i]->Object()->Position(), places[i]) << i;
    EvtDispatcher::Trigger(Events::OnNetFishGamePause, {false});
    Engine::Run(1);
    EXPECT_NEAR(round->NormalTime().LeftTime(), left - 1, 0.02);
}

// The crab and the managers can be tapped during a round. The question whether to leave the round can appear above their panels.
TEST_F(NetFishWorldTest, PausesARoundUntilTheLastPanelHasClosed) {
    auto spent = [this] {  // seconds of the round
        float left = round->NormalTime().LeftTime();
        Engine::Run(1);
        return left - round->NormalTime().LeftTime();
    };
    Trigger(Events::OnNetFishClickPlay);
    Engine::Run(3);
    DetailsPanel::AddDetailPanel(*player().GetManagerAt(eManagerType::NetFishLucky, 0));
    Engine::Run(0.5);
    EXPECT_EQ(spent(), 0);
    Mgr::uiMgr()->Add<NetFishUpgradePanel>();
    Device::OnFocusLost()();
    for (const char* panel : {"LeavePanel", "DetailsPanel", "NetFishUpgradePanel"}) {
        ASSERT_TRUE(IsOpen(panel));
        EXPECT_EQ(spent(), 0) << panel;
        Mgr::uiMgr()->Close(Mgr::uiMgr()->Get(panel), false, true);
        Engine::Run(0.5);
    }
    EXPECT_NEAR(spent(), 1, 0.02);
    PromptPopPanel::ShowStr("a message");
    EXPECT_NEAR(spent(), 1, 0.02);
}

// The game continues while its window has no focus, because the player may still see it. Only the round is paused, so that no time of it is lost.
TEST_F(NetFishWorldTest, PausesARoundWhenTheWindowLosesFocus) {
    auto turnAway = [] {
        Device::OnFocusLost()();
        Engine::Run(20);
        return IsOpen("LeavePanel");
    };
    EXPECT_FALSE(turnAway()) << "the player is asked nothing while no round is running";
    Trigger(Events::OnNetFishClickPlay);
    Engine::Run(3);
    float left = round->NormalTime().LeftTime();
    EXPECT_TRUE(turnAway());
    EXPECT_EQ(round->NormalTime().LeftTime(), left);
    Mgr::uiMgr()->Close<LeavePanel>(false, true);
    Engine::Run(2);
    EXPECT_LT(round->NormalTime().LeftTime(), left);
    Trigger(Events::OnNetFishGameFinish);
    EXPECT_FALSE(turnAway()) << "the player isn't asked whether to continue after the round has ended";
}

// The player takes the round's rewards before the offline income is shown, whether they left during the round or after it.
TEST_F(NetFishWorldTest, ShowsARoundsResultBeforeTheOfflineIncome) {
    auto comeBack = [] {
        Engine::Pause();
        Clock::PushCalendar(1800);
        Engine::Resume(0);
    };
    for (bool isLate : {false, true}) {
        SCOPED_TRACE(isLate ? "left while its result showed" : "left during the round");
        Trigger(Events::OnNetFishClickPlay);
        Engine::Run(2);
        if (!isLate) comeBack();
        EXPECT_EQ(IsOpen("LeavePanel"), !isLate) << "only players who return during a round are asked whether to continue";
        Mgr::uiMgr()->Close<LeavePanel>(false, true);
        Trigger(Events::OnNetFishGameFinish);
        RunUntil([] { return IsOpen("NetFishRewardPanel"); }, 2);
        if (isLate) comeBack();
        EXPECT_FALSE(IsOpen("LeavePanel")) << "the player isn't asked whether to continue after the round has ended";
        Engine::Run(5);
        EXPECT_FALSE(IsOpen("OfflinePanel"));
        Mgr::uiMgr()->Close<NetFishRewardPanel>(false, true);
        for (int panels = 0; panels < 5 && !IsOpen("OfflinePanel"); ++panels) {
            if (!Mgr::uiMgr()->TopLayerIsMainPanel()) Mgr::uiMgr()->Close(Mgr::uiMgr()->GetTopLayer(), false, true);
            Engine::Run(1.5);
        }
        ASSERT_TRUE(IsOpen("OfflinePanel"));
        OfflineTimeCounter::inst()->OnOfflineRewardPaid();
        Mgr::uiMgr()->Close<OfflinePanel>(false, true);
        Engine::Run(1);
    }
}

TEST(NetFishRewardPanelTest, FillsTheBarByTheScoreBetweenTwoShells) {
    const std::vector<int> targets{5, 50, 100, 200, 600, 1500};
    for (auto [score, place] : {std::pair{0, 0.0f}, {3, 0.024f}, {5, 0.04f}, {75, 0.3175f}, {600, 0.78f}, {1500, 0.965f}, {1501, 1.0f}})
        EXPECT_NEAR(NetFishRewardPanel::BarValue(score, targets), place, 0.0001f) << score;
}
