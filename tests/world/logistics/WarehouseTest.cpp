#include "../production/FactoryTest.h"
#include "engine/assets/Template.h"
#include "engine/render/WorldPictures.h"
#include "missions/OrderManager.h"
#include "models/WarehouseModel.h"
#include "world/logistics/TruckCom.h"
#include "world/logistics/WareHouseCom.h"
#include "world/logistics/WareHouseHeapCom.h"
#include "world/logistics/WareHouseWorkerCom.h"

using enum EOrderState;

class WarehouseTest : public FactoryTest {
protected:
    void Start(std::shared_ptr<DataSources> tables = Tables()) {
        Teach(*tables, eManagerType::Carry, SkillType::CarryNum, 1, {1});  // two boxes a trip
        Teach(*tables, eManagerType::Carry, SkillType::CarryPorterNum, 2, {3});
        FactoryTest::Start(std::move(tables));
        machine().SetUnlocked(true);
        OrderManager::Ins().Init();
        Build();
    }
    void Build() {
        house = Templates::Build("FactorySouth")->GetInChildren<WareHouseCom>();
        house->Init();
    }
    void ComeBack() {
        house->Object()->Parent()->Destroy();
        Engine::Step(0.1);
        Build();
        Engine::Step(0.1);
    }
    int OnBoard() { return house->truck()->Object()->Find("Bed")->ChildCount(); }
    void Store(int count, BigInteger price = 40) { EvtDispatcher::Trigger(Events::OnWareHouseCaseAdd, {SeafoodType::Salmon, price, count}); }
    void Accept(int need) {
        OrderInfo& order = OrderManager::Ins().GetOrderInfoList().at(0);
        order.seafoodTypes = {SeafoodType::Salmon};
        order.seafoodNeed = {need};
        OrderManager::Ins().SetCurrentOrder(0);
        OrderManager::Ins().SetOrderState(Delivery);
    }
    WareHouseHeapCom& heap() { return *house->Heap(SeafoodType::Salmon); }
    int Saved() { return player().GetWarehouseModel()->GetWarehouseCount().at(0); }
    bool RunUntil(std::function<bool()> holds, double seconds) {
        for (double time = 0; time < seconds && !holds(); time += 1.0 / 60) Engine::Step(1.0 / 60);
        return holds();
    }
    bool IsAnybodyAway() {
        return std::any_of(house->WorkerList().begin(), house->WorkerList().end(), [](const auto& worker) { return worker->Trip(); });
    }

    WareHouseCom* house = nullptr;
};

TEST_F(WarehouseTest, SellsCratesIfTheHeapIsFull) {
    Start();
    Store(59);
    EXPECT_EQ(Saved(), 59);
    BigInteger money = player().GetMoney();
    auto coins = Hear(Events::AddMultiCoinEffect), changes = Hear(Events::OnUpateWarehouse);
    Store(3);
    EXPECT_EQ(heap().Count(), 60);
    EXPECT_EQ(player().GetMoney() - money, 400);
    EXPECT_EQ(changes->size(), 1u);
    ASSERT_EQ(coins->size(), 1u);
    EXPECT_EQ(coins->at(0).Get<std::string>(1), "400");
}

// Crates inside a heap aren't drawn. But a crate must stay visible until the next one has landed on it.
TEST_F(WarehouseTest, CrateIsHiddenOnlyAfterAnotherLandsOnIt) {
    Start();
    Store(15);
    Engine::Run(1);
    for (int place : {0, 1}) {
        SCOPED_TRACE(place ? "it hops there" : "it grows there");
        GameObject* look = heap().Object()->Child(place)->Child(0);
        heap().AddCases(place ? std::optional(WorldPose{{0, 5, 0}}) : std::nullopt);
        Engine::Run(0.1);
        EXPECT_TRUE(look->ActiveSelf());
        Engine::Run(0.3);
        EXPECT_FALSE(look->ActiveSelf());
    }
}

TEST_F(WarehouseTest, PortersLoadAnOrder) {
    Start();
    Store(4);
    auto loads = Hear(Events::OnTruckAddCase);
    Accept(3);
    const WorldText* text = house->truck()->Object()->Find("Look/Text")->Get<WorldText>();
    ASSERT_TRUE(RunUntil([&] { return loads->size() == 1; }, 60));
    EXPECT_EQ(text->GetText(), "2/3");
    const GameObject* crate = house->truck()->Object()->Find("Bed")->Child(0);
    EXPECT_LT(glm::distance(crate->Position(), loads->at(0).Get<Vector3>(3)), 0.8f) << "the crate hops from the porter's hands";
    ComeBack();
    EXPECT_EQ(OnBoard(), 2) << "after a restart, the truck still has its load";
    Store(2);
    ASSERT_TRUE(RunUntil([&] { return OrderManager::Ins().GetOrderState() == Complete; }, 60));
    EXPECT_EQ(loads->size(), 2u);
    EXPECT_EQ(house->truck()->RealCurrent(), 0);
    EXPECT_EQ(Saved(), 3);  // boxes that the order doesn't need are on the heap again
    EXPECT_EQ(OnBoard(), 3);
    Vector3 waits = house->truck()->Object()->Position();
    Engine::Run(5);
    EXPECT_FALSE(IsAnybodyAway());

    // After a restart, the full vehicle is in the same place, with its sign.
    ComeBack();
    EXPECT_EQ(OnBoard(), 3);
    EXPECT_LT(glm::distance(house->truck()->Object()->Position(), waits), 0.01f);
    EXPECT_TRUE(house->truck()->Object()->Find("Complete")->ActiveSelf());
    OrderManager::Ins().ReceiveReward();
    Engine::Run(3);
    EXPECT_GT(glm::distance(house->truck()->Object()->Position(), waits), 5);
}

TEST_F(WarehouseTest, HiredManagerBringsAnotherPorter) {
    Start();
    Store(20);
    Accept(10);
    player().GetManagerAt(eManagerType::Carry, 1)->SetLv(1);
    EXPECT_TRUE(RunUntil([&] { return heap().Count() == 14; }, 10)) << "three porters carry six boxes at the same time";
}

// The vehicle can be called before the order is accepted. It must be loaded where it is, and porters must wait until it has arrived.
TEST_F(WarehouseTest, TruckThatCameEarlyIsLoadedInPlace) {
    Start();
    Engine::Run(6);
    for (double before : {0.5, 4.0}) {
        SCOPED_TRACE(before);
        Store(2);
        house->truck()->Come();
        Engine::Run(before);
        Vector3 place = house->truck()->Object()->Position();
        Accept(2);
        Engine::Step(1.0 / 60);
        EXPECT_LT(glm::distance(house->truck()->Object()->Position(), place), 1) << "the truck doesn't start its drive again";
        ASSERT_TRUE(RunUntil([&] { return IsAnybodyAway(); }, 10));
        EXPECT_TRUE(house->truck()->IsThere());
        ASSERT_TRUE(RunUntil([&] { return OrderManager::Ins().GetOrderState() == Complete; }, 60));
        OrderManager::Ins().ReceiveReward();
        EXPECT_FALSE(house->truck()->IsThere());
        ASSERT_TRUE(RunUntil([&] { return OrderManager::Ins().GetOrderState() == GenerateOrder; }, 200));
    }
}

// Two porters bring four boxes, but the order needs only three. Meanwhile the heap becomes full again.
TEST_F(WarehouseTest, SellsSpareOrderCratesIfTheHeapIsFull) {
    auto tables = Tables();
    tables->m_FishData[0].FirstPrice = "40";
    Teach(*tables, eManagerType::Selling, SkillType::SellPlus, 1, {1});
    Start(tables);
    Store(60);
    Accept(3);
    ASSERT_TRUE(RunUntil([&] { return heap().Count() == 56; }, 60));
    Store(4);
    auto coins = Hear(Events::AddMultiCoinEffect);
    BigInteger money = player().GetMoney();
    ASSERT_TRUE(RunUntil([&] { return !IsAnybodyAway(); }, 60));
    EXPECT_EQ(heap().Count(), 60);
    EXPECT_EQ(coins->size(), 1u);
    EXPECT_EQ(player().GetMoney() - money, 200);
}

// The player leaves while porters carry boxes. At the next start, these boxes are on their heap again, as far as there is space. Boxes
// without space come back at a later start.
TEST_F(WarehouseTest, CarriedCratesReturnAfterARestart) {
    Start();
    Store(60);
    Accept(7);
    ASSERT_TRUE(RunUntil([&] { return heap().Count() == 56; }, 60));
    EXPECT_EQ(Saved(), 56) << "carried crates aren't saved as stock";
    Store(3);
    ComeBack();
    EXPECT_EQ(heap().Count(), 60);
    ASSERT_TRUE(RunUntil([&] { return OrderManager::Ins().GetOrderState() == Complete; }, 90));
    Engine::Run(10);
    ComeBack();
    EXPECT_EQ(heap().Count(), 63 - 7);
}

// When an order is cancelled, its crates must be free again and saved in the stock.
TEST_F(WarehouseTest, CancelledOrderKeepsTheStock) {
    Start();
    Store(5);
    auto loads = Hear(Events::OnTruckAddCase);
    Accept(4);
    ASSERT_TRUE(RunUntil([&] { return IsAnybodyAway(); }, 10));
    EXPECT_LT(heap().RealCaseCount(), 5);
    DataStatic::SaveAllData();
    EvtDispatcher::Trigger(Events::OnSavePlayerInfo);
    OrderManager::Ins().ResetOrders();
    EXPECT_FALSE(IsAnybodyAway());
    Engine::Run(20);
    EXPECT_TRUE(loads->empty());
    EXPECT_EQ(heap().RealCaseCount(), 5);
    EXPECT_EQ(Saved(), 5);
}

// Buffs can begin and end in any order. Afterwards only the manager's factor is left.
TEST_F(WarehouseTest, SpeedBuffsEndCompletely) {
    auto tables = Tables();
    Teach(*tables, eManagerType::Carry, SkillType::CarrySpeedPlus, 1, {1.5f});
    Start(tables);
    WareHouseWorkerCom& porter = *house->WorkerList().at(0);
    float usual = porter.WalkSpeed();
    auto catchBuff = [](float seconds) { EvtDispatcher::Trigger(Events::OnAddCatchedBuff, {0, seconds}); };
    catchBuff(90);
    EXPECT_FLOAT_EQ(porter.WalkSpeed(), usual * 2);
    Engine::Run(60);
    catchBuff(90);
    EXPECT_FLOAT_EQ(porter.WalkSpeed(), usual * 2);
    for (ManagerModel* manager : player().GetManagersByType(eManagerType::Carry)) manager->SetLv(1);
    EvtDispatcher::Trigger(Events::OnManagerLvChange);
    EXPECT_FLOAT_EQ(porter.WalkSpeed(), 3);
    Engine::Run(91);
    EXPECT_FLOAT_EQ(porter.WalkSpeed(), 1.5f);
}

// Later chapters have more heaps, and more time passes between their orders.
TEST_F(WarehouseTest, LaterChaptersHaveMoreHeapsAndLongerPauses) {
    FactoryTest::Start();
    DataStatic::playerRecord()->SetOrderFinishedNum(5);
    for (int useIndex = 0; useIndex <= 3; ++useIndex) {
        Build();
        int heaps = 0;
        for (int kind = 0; kind < SeafoodCount; ++kind) heaps += house->Heap(SeafoodType(kind)) != nullptr;
        EXPECT_EQ(heaps, useIndex == 0 ? 2 : 3 * useIndex);
        EXPECT_EQ(player().GetWarehouseModel()->GetOrderCD(), float(60 * useIndex + 60));
        if (useIndex == 3) break;
        player().ChangeChapter();
        player().OnWorldReady();
    }
}
