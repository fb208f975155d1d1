// Sums that players would notice, and the order in which everybody hears of an upgrade.
#include "TestPlayer.h"
#include "core/EvtDispatcher.h"
#include "core/SeafoodActionCaller.h"

TEST_F(PlayerTest, ANewPlayerStartsInTheFirstChapterAndFindsItAgain) {
    Start(ShippedTables());
    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(player().GetGem(), 20);
        EXPECT_EQ(player().GetCurrentNormalChapter()->GetId(), -1);
        std::vector<int> ids, open, machines;
        for (ChapterModel* chapter : player().GetAllChapter()) {
            ids.push_back(chapter->GetId());
            if (chapter->IsUnlocked()) open.push_back(chapter->GetId());
        }
        EXPECT_EQ(ids, (std::vector<int>{-1, 0, 1, 2, 3, 4, 5}));
        EXPECT_EQ(open, std::vector<int>{-1});
        EXPECT_EQ(player().GetAllRooms().size(), 1u);
        for (MachineModel* model : player().GetCurrentNormalChapter()->GetAllMachine()) machines.push_back(model->GetMachineId());
        EXPECT_EQ(machines, (std::vector<int>{1, 2, 4, 5}));
        std::vector<int> wharfs;
        for (WharfModel* wharf : player().GetAllWharfModel()) wharfs.push_back(wharf->GetWharfId());
        EXPECT_EQ(wharfs, (std::vector<int>{1, 2}));
        DataStatic::SaveAllData();
        DataStatic::Init();
    }
}

TEST_F(PlayerTest, AMachineEarnsByItsFormulas) {
    Start();
    MachineModel& m = machine();
    m.SetIncomeLv(24);
    EXPECT_EQ(m.GetCurrentIncomeLvUpCost(), BigInteger(8586));
    m.SetIncomeLv(25);
    m.SetSpeedLv(10);
    m.Manager()->SetUsedCardNum(1);
    m.Manager()->SetLv(1);
    EXPECT_EQ(m.GetCurrentIncome(), BigInteger(890));
    EXPECT_FLOAT_EQ(m.GetCurrentSpeed(), 5);
    EXPECT_EQ(m.GetCurrentIncomePerMin(), BigInteger(10680));
    player().AddBuff(BuffInfo::GetNew(BuffType::Accel, 60), true);  // twice as fast
    EXPECT_EQ(m.GetCurrentIncomePerMin(), BigInteger(21360));
}

TEST_F(PlayerTest, MachineLevelsReadTheirTables) {
    Start();
    struct {
        int income, speed, product, needs, mesh, gems, managerLv;
    } cases[] = {
        {1, 1, 1, 1, 0, 20, 1},      {24, 9, 1, 1, 0, 20, 1},   {99, 24, 1, 2, 0, 50, 3},
        {100, 24, 2, 4, 0, 50, 3},   {300, 25, 3, 9, 1, 50, 3},  {500, 50, 3, 9, 2, 50, 3},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.income);
        machine().SetIncomeLv(c.income);
        machine().SetSpeedLv(c.speed);
        EXPECT_EQ(machine().GetCurrentLv(), c.product);
        EXPECT_EQ(machine().GetNeedFishCount(), c.needs);
        EXPECT_EQ(machine().GetMeshIndex(), c.mesh);
        EXPECT_EQ(machine().GetNextEvolDiamond(), c.gems);
        EXPECT_EQ(machine().GetNextNeedManagerLv(), c.managerLv);
    }
    EXPECT_TRUE(machine().IsIncomeLvMax() && machine().IsSpeedLvMax());
}

namespace {
// Writes down who was told, in order.
struct Witness : Tracked {
    std::vector<std::string> heard;
    void Hear(std::string what) { heard.push_back(std::move(what)); }
    struct Analytics : IAnalytics {
        Witness& w;
        explicit Analytics(Witness& w) : w(w) {}
        void Event(const std::string& name, const Json&) override { w.Hear(name); }
    } analytics{*this};
    struct Missions : IMissions {
        Witness& w;
        explicit Missions(Witness& w) : w(w) {}
        void UpdateMissionCurrentValueByType(eMissionType, eMissionChildType, int, int) override { w.Hear("mission"); }
    } missions{*this};
    struct Piggy : IPiggyBank {
        Witness& w;
        explicit Piggy(Witness& w) : w(w) {}
        void AddMachineReward(int gems) override { w.Hear(fmt::format("piggy bank {}", gems)); }
    } piggy{*this};
    struct Sailing : ISailing {
        Witness& w;
        explicit Sailing(Witness& w) : w(w) {}
        void UpgradeMachine(int) override { w.Hear("sailing"); }
    } sailing{*this};
};
}  // namespace

TEST_F(PlayerTest, EverybodyHearsOfAnEvolutionInOrder) {
    Start();
    Witness witness;
    Answer<IAnalytics>(&witness.analytics);
    Answer<IMissions>(&witness.missions);
    Answer<IPiggyBank>(&witness.piggy);
    Answer<ISailing>(&witness.sailing);
    EvtDispatcher::AddListener(Events::OnMachineUpgrade, {&witness, [&](const EventArgs& args) { witness.Hear(fmt::format("upgrade {}", args.Get<int>(0))); }}, false);
    EvtDispatcher::AddListener(Events::OnMachineIncomeEvol,
                               {&witness, [&](const EventArgs& args) { witness.Hear(fmt::format("evolution {}", args.Get<MachineModel*>(1)->GetId())); }}, false);
    SeafoodActionCaller::Instance().OnMachineIncomeUpgrade.Add({&witness, [&](int id, int lv) { witness.Hear(fmt::format("callback {} {}", id, lv)); }});
    machine().SetIncomeLv(50);
    EXPECT_EQ(witness.heard, (std::vector<std::string>{"LVL_Upgrade_Machine1", "upgrade 1", "evolution 1", "piggy bank 10", "callback 1 50", "mission", "sailing"}));
}

TEST_F(PlayerTest, MarketPricesGrowByLevel) {
    Start();
    MarketInfo& info = player().GetMarketModel()->GetInfo();
    MarketModel profit(info, MarketUpgrade::Profit, 0);
    info.profitLv = {1};
    EXPECT_EQ(profit.GetCurrentProfitLvUpCost(0), BigInteger(1120));
    info.profitLv = {30};
    EXPECT_EQ(profit.GetCurrentProfitLvUpCost(0), BigInteger(29959));
    EXPECT_EQ(profit.GetCurrentCapacity(0), 0);  // asked of the wrong kind
}

TEST_F(PlayerTest, AShipGrowsWithItsTables) {
    Start();
    WharfModel& wharf = *player().GetWharfById(1);
    struct {
        int level, appearance, next, current, fish;
        const char* price;
    } cases[] = {{4, 0, 5, 0, 9, "30"}, {10, 2, 20, 10, 9, "30"}, {25, 3, 25, 20, 9, "1"}, {0, 0, 5, 0, 3, "10"}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.level);
        wharf.SetCurrentShipAmountLv(c.level);
        EXPECT_EQ(wharf.GetCurrentShipAppearanceLv(), c.appearance);
        EXPECT_EQ(wharf.GetNextShipAppearanceJumpLv(), c.next);
        EXPECT_EQ(wharf.GetCurrentShipAppearanceJumpLv(), c.current);
        EXPECT_EQ(wharf.GetFishAmount(), c.fish);
        EXPECT_EQ(wharf.GetShipCurrentAmountLvUpCost().ToString(), c.price);
    }
    wharf.SetCurrentShipAmountLv(25);
    player().SetMoney(100, false);
    wharf.OnAmountUpgrade(1);  // full, and paid all the same
    EXPECT_EQ(wharf.GetAmountLv(), 25);
    EXPECT_EQ(player().GetMoney(), BigInteger(99));
}

TEST_F(PlayerTest, OrdersFitTheChapter) {
    Start();
    WarehouseModel& warehouse = *player().GetWarehouseModel();
    for (int round = 0; round < 200; ++round) {
        OrderInfo blue = warehouse.GetNewOrderInfo(true, 0), other = warehouse.GetNewOrderInfo(false, 0);
        EXPECT_TRUE(blue.seafoodNeed[0] >= 5 && blue.seafoodNeed[0] <= 9 && !blue.isChest);
        EXPECT_TRUE(other.seafoodNeed[0] >= 10 && other.seafoodNeed[0] <= 18 && other.seafoodNeed[0] % 2 == 0);
        EXPECT_EQ(other.isChest, other.customer == "15");
        EXPECT_EQ(blue.rewardMoney.find('.'), blue.rewardMoney.size() - 2);
    }
    EXPECT_EQ(warehouse.GetNewOrderInfo(true, 3).seafoodNeed, std::vector<int>{3});
    EXPECT_EQ(warehouse.GetOrderCD(), 10);
    DataStatic::playerRecord()->SetOrderFinishedNum(5);
    EXPECT_EQ(warehouse.GetOrderCD(), 120);
}

TEST_F(PlayerTest, StarsRiseOneAtATime) {
    Start();
    ChapterModel& chapter = *player().GetCurrentNormalChapter();
    chapter.AddStarExp(9);
    EXPECT_FLOAT_EQ(chapter.GetStarProgress(), 0.9f);
    chapter.AddStarExp(1);
    EXPECT_EQ(chapter.GetStarNum(), 1);
    chapter.AddStarExp(1000);
    EXPECT_EQ(chapter.GetStarNum(), 2);
    for (int i = 0; i < 5; ++i) chapter.AddStarExp(0);
    EXPECT_TRUE(chapter.IsStarMax());
    EXPECT_EQ(chapter.GetStarProgress(), 1);
}
