// VIPs with an offer for a video: the helicopter and the boat.
#include "../production/FactoryTest.h"
#include "core/DebugMode.h"
#include "core/NumberUtils.h"
#include "engine/assets/Template.h"
#include "engine/render/WorldPictures.h"
#include "engine/scene/Need.h"
#include "models/OwedRewards.h"
#include "models/interfaces/ITutorials.h"
#include "ui/dialogs/VIPPanel.h"
#include "ui/pieces/EVipType.h"
#include "world/logistics/WareHouseCom.h"
#include "world/logistics/WareHouseHeapCom.h"
#include "world/visitors/DolphinCom.h"
#include "world/visitors/HelicopterCom.h"

struct VisitorTest : FactoryTest {
    // Puts salmon crates into the warehouse. The first machine earns 1000 coins a minute, all others nothing.
    void StartWithCrates(int count) {
        auto tables = Tables();
        for (ChapterData& chapter : tables->m_ChapterData) chapter.K = 1;
        for (MachineData& machine : tables->m_MachineData) {
            machine.Income = &machine == &tables->m_MachineData[0] ? "100" : "0";
            machine.IncomeValue = "0";
            machine.NeedTimeValue = 0;
        }
        Start(tables);
        machine().SetUnlocked(true);
        store = Templates::Build("FactorySouth")->GetInChildren<WareHouseCom>();
        store->Init();
        helicopter = Templates::Build("Helicopter")->Get<HelicopterCom>();
        EvtDispatcher::Trigger(Events::OnWareHouseCaseAdd, {SeafoodType::Salmon, BigInteger(40), count});
        ASSERT_EQ(player().GetAllMachineIncomePerMin(), income);
        money = player().GetMoney();
    }
    int Crates() { return store->Heap(SeafoodType::Salmon)->Count(); }
    BigInteger Earned() { return player().GetMoney() - money; }
    WareHouseCom* store = nullptr;
    HelicopterCom* helicopter = nullptr;
    const BigInteger income = 1000;
    BigInteger money;
};

TEST_F(VisitorTest, HelicopterBuysTwoThirdsOfTheCrates) {
    StartWithCrates(40);
    DataStatic::isDebuggerModel() = true;
    Engine::Run(91);  // until the helicopter's first visit
    EXPECT_EQ(helicopter->state(), HelicopterCom::State::Ready);
    EvtDispatcher::Trigger(Events::OnADFinish, {EVipType::Helicopter, true});
    Engine::Run(9.6);
    EXPECT_EQ(Crates(), 40);
    Engine::Run(26 * 0.2 + 1);
    EXPECT_EQ(Crates(), 14);
    EXPECT_EQ(Earned(), NumberUtils::MultiFloat(income, 1.5f));
    EXPECT_EQ(Log::Find("DuiReward = 1.5K").size(), 1u);
    EXPECT_EQ(Log::Find("CurrentMinR = 1K").size(), 1u);
    Engine::Run(8);
    EXPECT_EQ(helicopter->state(), HelicopterCom::State::NotReady);
}

// The helicopter buys 6 of 10 salmon and 2 of 3 scallops. It lifts a crate every 0.2 seconds, and pays after the last one of each seafood.
TEST_F(VisitorTest, HelicopterPaysForEachSeafood) {
    StartWithCrates(10);
    MachineModel* second = player().GetMachineById(4);
    ASSERT_TRUE(second);
    second->SetUnlocked(true);
    EvtDispatcher::Trigger(Events::OnWareHouseCaseAdd, {SeafoodType::Scallop, BigInteger(40), 3});
    ASSERT_EQ(store->Heap(SeafoodType::Scallop)->Count(), 3);
    GameObject* body = helicopter->Object()->Find("Body");
    const Vector3 over(10, 13, 0), away(-20, 25, 5);
    helicopter->Object()->Find("Over")->SetPosition(over);
    helicopter->Object()->Find("Away")->SetPosition(away);
    EvtDispatcher::Trigger(Events::OnADFinish, {EVipType::Helicopter, true});
    auto after = [&](auto holds) {
        float time = 0;
        for (; !holds() && time < 20; time += 0.005f) Engine::Step(0.005);
        return time;
    };
    after([&] { return glm::distance(body->Position(), over) < 0.001f; });
    EXPECT_NEAR(after([&] { return Earned() > 0; }), 0.4f, 0.06f);
    EXPECT_EQ(Earned(), 375) << "two of eight crates pay a quarter of the reward";
    EXPECT_EQ(store->Heap(SeafoodType::Scallop)->Count(), 1);
    EXPECT_NEAR(after([&] { return Earned() > 375; }), 1.2f, 0.06f);
    EXPECT_EQ(Earned(), 1500);
    EXPECT_EQ(Crates(), 4);
    EXPECT_NEAR(after([&] { return body->Position() != over; }), 0.7f, 0.06f);
    after([&] { return glm::distance(body->Position(), away) < 0.001f; });
    EXPECT_LT(glm::distance(body->Position(), away), 0.001f);
}

TEST_F(VisitorTest, HelicopterHoversAtItsPadUntilTheOfferEnds) {
    StartWithCrates(40);
    GameObject* body = helicopter->Object()->Find("Body");
    const Vector3 pad = body->Position(), from(30, 20, 5);
    helicopter->Object()->Find("From")->SetPosition(from);
    Engine::Run(100);  // the helicopter comes after 90 seconds
    EXPECT_LT(glm::distance(body->Position(), pad), 0.01f);
    EvtDispatcher::Trigger(Events::OnADFinish, {EVipType::Helicopter, false});
    Engine::Run(9.6);
    EXPECT_LT(glm::distance(body->Position(), from), 1);
    Engine::Run(0.2);
    EXPECT_FALSE(body->ActiveSelf());
}

TEST_F(VisitorTest, HelicopterPaysWhenThePlayerLeaves) {
    StartWithCrates(40);
    EvtDispatcher::Trigger(Events::OnADFinish, {EVipType::Helicopter, true});
    Engine::Run(3);
    EvtDispatcher::Trigger(Events::OnSceneChange);
    EXPECT_EQ(Crates(), 14);
    EXPECT_EQ(Earned(), NumberUtils::MultiFloat(income, 1.5f));
}

// The next start pays owed rewards.
TEST_F(VisitorTest, HelicopterPaysAfterAPowerCut) {
    StartWithCrates(40);
    EvtDispatcher::Trigger(Events::OnADFinish, {EVipType::Helicopter, true});
    Engine::Run(3);
    EXPECT_EQ(Earned(), 0);
    OwedRewards::Pay();
    EXPECT_EQ(Earned(), NumberUtils::MultiFloat(income, 1.5f));
    Engine::Run(20);
    EXPECT_EQ(Crates(), 14);
    EXPECT_EQ(Earned(), NumberUtils::MultiFloat(income, 1.5f)) << "once";
}

TEST_F(VisitorTest, HelicopterPaysOnceWhenTheGameIsPaused) {
    StartWithCrates(40);
    EvtDispatcher::Trigger(Events::OnADFinish, {EVipType::Helicopter, true});
    Engine::Run(11);
    helicopter->OnPause(true);
    EXPECT_EQ(Crates(), 14);
    EXPECT_EQ(Earned(), NumberUtils::MultiFloat(income, 1.5f));
    Engine::Run(20);
    EXPECT_EQ(Crates(), 14);
    EXPECT_EQ(Earned(), NumberUtils::MultiFloat(income, 1.5f));
    EXPECT_EQ(helicopter->state(), HelicopterCom::State::NotReady);
}

TEST_F(VisitorTest, NoHelicopterForAHalfEmptyWarehouse) {
    StartWithCrates(20);
    Engine::Run(100);
    EXPECT_EQ(helicopter->state(), HelicopterCom::State::NotReady);
}

TEST_F(VisitorTest, BoatSentAwayEarlyLeavesWithoutMooring) {
    Start();
    GameObject* place = Templates::Build("VipPlace");
    auto* boat = place->GetInChildren<DolphinCom>(true);
    EvtDispatcher::Trigger(Events::OnShowAdRewardGameObject, {EVipType::VipShip});
    Engine::Run(5);
    EXPECT_TRUE(boat->Object()->ActiveSelf());
    EvtDispatcher::Trigger(Events::OnADFinish, {EVipType::VipShip, false});
    for (int second = 0; second < 10; ++second) {
        Engine::Run(1.05);
        EXPECT_FALSE(Need<Particles>(boat->Object(), "ShipEffect")->IsPlaying()) << "a boat that was sent away doesn't moor";
    }
    EXPECT_FALSE(boat->Object()->ActiveSelf());
}

TEST_F(VisitorTest, BoatShowsItsEffectWhileItWaits) {
    Start();
    auto* boat = Templates::Build("VipPlace")->GetInChildren<DolphinCom>(true);
    auto gleams = [boat] { return Need<Particles>(boat->Object(), "ShipEffect")->IsPlaying(); };
    EvtDispatcher::Trigger(Events::OnShowAdRewardGameObject, {EVipType::VipShip});
    Engine::Run(9.8);
    EXPECT_FALSE(gleams());
    const Vector3 before = boat->Object()->Position();
    Engine::Run(0.1);
    EXPECT_LT(glm::distance(boat->Object()->Position(), before), 0.05f) << "it runs out";
    Engine::Run(1.1);
    EXPECT_TRUE(gleams());
    EvtDispatcher::Trigger(Events::OnADFinish, {EVipType::VipShip, false});
    Engine::Run(4);
    EXPECT_FALSE(gleams());
}

TEST_F(VisitorTest, FoamStaysOnTheWaterWhileABoatRocks) {
    Start();
    auto* boat = Templates::Build("VipPlace")->GetInChildren<DolphinCom>(true);
    GameObject* hull = Need<GameObject>(boat->Object(), "VIP_Boat");
    EvtDispatcher::Trigger(Events::OnShowAdRewardGameObject, {EVipType::VipShip});
    Engine::Run(11);
    float deepest = 0;
    for (int frame = 0; frame < 120; ++frame) {
        Engine::Step(1.0 / 60);
        float water = boat->Object()->Position().y;
        deepest = std::min(deepest, hull->Position().y - water);
        ASSERT_NEAR(Need<GameObject>(hull, "Foam")->Position().y - water, 0.06f, 0.001f);
    }
    EXPECT_LT(deepest, -0.25f);
}

TEST_F(VisitorTest, FirstBoatPaysAFixedAmount) {
    struct : ITutorials {
        bool isFinished = false;
        bool HasFinishVipAdTutorial() override { return isFinished; }
    } tutorials;
    StartWithCrates(1);
    SetService<ITutorials>(&tutorials);
    EXPECT_EQ(VIPPanel::RewardOf(EVipType::VipShip, 0), 500);
    tutorials.isFinished = true;
    EXPECT_EQ(VIPPanel::RewardOf(EVipType::VipShip, 0), 2700);
}
