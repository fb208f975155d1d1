// Income of the worlds, machines that are worth upgrading or lack fish, prices of the market, and the managers of wharves.
#include "TestPlayer.h"
#include "data/records/BuffInfo.h"
#include "models/interfaces/IAquarium.h"

TEST_F(PlayerTest, AllMachinesIncomesAreAdded) {
    auto tables = Tables();
    Teach(*tables, eManagerType::SailingTerminator, SkillType::SailingTerminatorPlus, 1.5f, {2});
    Start(tables);
    EXPECT_EQ(player().GetAllMachineIncomePerMin(), BigInteger());
    EXPECT_EQ(player().GetCurrentOrderValue(), 0);
    EXPECT_EQ(player().GetAllUnlockSeafood(), std::vector<SeafoodType>{SeafoodType::Salmon});
    for (int id : {1, 4}) {
        machine(id).SetUnlocked(true);
        machine(id).SetIncomeLv(25);
        machine(id).SetSpeedLv(10);
        machine(id).Manager()->SetUsedCardNum(1);
        machine(id).Manager()->SetLv(1);
    }
    EXPECT_EQ(player().GetAllMachineIncomePerMin(), BigInteger(2 * 10680 * 3 / 2));
    player().AddBuff(BuffInfo::GetNew(BuffType::Double, 60), false);
    EXPECT_EQ(player().GetAllMachineIncomePerMin(), BigInteger(2 * 10680 * 3));
    EXPECT_EQ(player().GetMachineIncomeIncludeManagerByMachineID(4), BigInteger(10680 * 3));
    EXPECT_EQ(player().GetValuedAllMachineIncomePerMin(), BigInteger(2 * 10680 * 3 * 4)) << "orders pay by the newest machine's OrderValue";
    EXPECT_EQ(player().GetAllUnlockSeafood(), (std::vector<SeafoodType>{SeafoodType::Salmon, SeafoodType::Scallop}));
    EXPECT_EQ(player().RoomUnlockMachineCount(0), 2);
}

TEST_F(PlayerTest, RewardsOfEventWorldsHaveAMinimum) {
    Start();
    struct : IAquarium {
        BigInteger BuildingIncome() override { return 20; }
    } aquarium;
    SetService<IAquarium>(&aquarium);
    struct {
        int count, aquariumCoins, parkCoins, christmasCoins;
    } cases[] = {{2, 100, 100, 100},   {3, 100, 100, 300},   {7, 140, 100, 1500},    {10, 200, 100, 1500},
                 {11, 300, 300, 1500}, {60, 1200, 300, 3000}, {61, 1500, 1500, 3050}, {90, 1800, 1500, 4500}, {360, 7200, 4500, 18000}};
    for (auto [count, aquariumCoins, parkCoins, christmasCoins] : cases) {
        SCOPED_TRACE(count);
        EXPECT_EQ(player().GetAllAquariumBuildingIncomePer(count), BigInteger(aquariumCoins));
        EXPECT_EQ(player().GetAllLegoBuildingIncomePer(count), BigInteger(parkCoins));
        EXPECT_EQ(player().GetAllChristmasIncomePer(count), BigInteger(christmasCoins));
        EXPECT_EQ(player().GetAllRestaurantIncomePerMin(count), BigInteger(20 * count));
    }
}

TEST_F(PlayerTest, TheArrowPointsAtTheBestMachineWithAnAffordableUpgrade) {
    Start();
    for (int id : {1, 4}) {
        machine(id).SetUnlocked(true);
        machine(id).SetIncomeLv(24);
        machine(id).SetSpeedLv(50);  // the highest level
    }
    player().SetMoney(8587, false);
    EXPECT_EQ(player().GetCurrentArrowMachine(), nullptr) << "the jump at level 25 needs a manager";
    for (int id : {1, 4}) machine(id).GetManager()->SetLv(9);
    player().SetMoney(8586, false);
    EXPECT_EQ(player().GetCurrentArrowMachine(), nullptr) << "the player must have more than the price";
    player().SetMoney(8587, false);
    EXPECT_EQ(player().GetCurrentArrowMachine(), &machine(1));
    machine(4).SetIncomeLv(49);  // earns more and costs more
    EXPECT_EQ(player().GetCurrentArrowMachine(), &machine(1));
    player().SetMoney(1000000, false);
    EXPECT_EQ(player().GetCurrentArrowMachine(), &machine(4));
    EXPECT_EQ(player().ArrowMachines().size(), 2u);
}

TEST_F(PlayerTest, MachinesReportMissingFish) {
    Start();
    EXPECT_TRUE(player().IsAllWharfFishLack()) << "no ship has fish to spare before the first machine";
    machine(1).SetUnlocked(true);
    machine(2).SetUnlocked(true);
    machine(4).SetUnlocked(true);  // the machine's wharf is closed, so its missing fish aren't reported
    struct {
        int incomeLv, speedLv;  // levels of machine 1; machine 2 needs one fish, the ship brings three
        std::vector<int> complaining;
        bool isLack;
    } cases[] = {{1, 1, {}, false}, {99, 24, {}, true}, {100, 24, {2}, true}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.incomeLv);
        machine(1).SetIncomeLv(c.incomeLv);
        machine(1).SetSpeedLv(c.speedLv);
        EXPECT_EQ(player().GetNeedDialogMachineId(), c.complaining);
        EXPECT_EQ(player().IsAllWharfFishLack(), c.isLack);
    }
}

TEST_F(PlayerTest, AMarketLinesPriceIsTheAverageOfItsSeafood) {
    auto tables = Tables();
    Teach(*tables, eManagerType::Selling, SkillType::SellPlus, 2, {3});
    Teach(*tables, eManagerType::MarketSelling, SkillType::MarketSellPlus, 1, {2});
    tables->m_FishData[0].FirstPrice = "100";
    tables->m_FishData[1].FirstPrice = "300";
    tables->m_MarketData[0].InitialValue = 1.4f;
    tables->m_MarketData[0].UpgradeValue = 0.1f;
    for (ChapterData& chapter : tables->m_ChapterData) chapter.K = 1;
    for (MachineData& row : tables->m_MachineData) {
        row.Income = "1000";
        row.IncomeValue = "100000";
        row.NeedTimeValue = 0;
    }
    Start(tables);
    machine(1).SetUnlocked(true);
    EXPECT_EQ(player().GetCasesPerIncomeByRoomId(0), BigInteger()) << "the first chapter has no market";
    player().ChangeChapter();
    player().OnWorldReady();
    player().GetMarketModel()->GetInfo().profitLv = {1};
    EXPECT_EQ(player().GetCasesPerIncomeByRoomId(0), BigInteger(100 * 2 * 3 / 2));
    machine(4).SetUnlocked(true);
    player().GetWharfById(2)->SetUnlock(true);
    EXPECT_EQ(player().GetCasesPerIncomeByRoomId(0), BigInteger((100 + 300) * 2 * 3 / 2 / 2));
    BigInteger next = player().GetCasesPerIncomeByRoomId(0, 1);
    EXPECT_GT(next, player().GetCasesPerIncomeByRoomId(0)) << "each level must raise the price";
    player().GetMarketModel()->SetProfitLv(0, player().GetMarketModel()->GetProfitLv(0) + 1);
    EXPECT_EQ(player().GetCasesPerIncomeByRoomId(0), next);
}

// Even if machines earn very much, a crate sells for at least 1/250 of their income per minute, and each price level raises its price.
TEST_F(PlayerTest, EachPriceLevelOfTheMarketRaisesThePrice) {
    auto tables = Tables();
    Teach(*tables, eManagerType::Selling, SkillType::SellPlus, 1, {1});
    Teach(*tables, eManagerType::MarketSelling, SkillType::MarketSellPlus, 1, {1});
    Teach(*tables, eManagerType::SailingTerminator, SkillType::SailingTerminatorPlus, 1, {1});
    for (ChapterData& chapter : tables->m_ChapterData) chapter.K = 1;
    for (MachineData& row : tables->m_MachineData) {
        row.Income = "1000000000";
        row.IncomeValue = "0";
        row.NeedTimeValue = 0;
    }
    Start(tables);
    player().ChangeChapter();
    player().OnWorldReady();
    player().GetMarketModel()->GetInfo().profitLv = {1};
    machine(1).SetUnlocked(true);
    EXPECT_GT(player().GetAllMachineIncomePerMin(), 0);
    EXPECT_GE(player().GetCasesPerIncomeByRoomId(0) * BigInteger(250), player().GetAllMachineIncomePerMin());
    for (int more = 0; more < 99; ++more) ASSERT_GT(player().GetCasesPerIncomeByRoomId(0, more + 1), player().GetCasesPerIncomeByRoomId(0, more)) << more;
}

// From the fifth chapter on, each chapter has new wharf ids, while managers' positions begin again.
TEST_F(PlayerTest, WharvesOfLaterChaptersFindTheirManagers) {
    Start(ShippedTables());
    struct {
        int chapter, wharf, post;
    } cases[] = {{2, 5, 5}, {3, 14, 5}, {3, 10, 1}, {4, 20, 2}, {5, 36, 9}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.wharf);
        for (ChapterModel* chapter : player().GetAllChapter()) chapter->SetUnlock(chapter->GetId() <= c.chapter);
        DataStatic::SaveAllData();
        DataStatic::Init();
        ASSERT_EQ(player().GetCurrentNormalChapter()->GetId(), c.chapter);
        WharfModel& wharf = *player().GetWharfById(c.wharf);
        ASSERT_TRUE(wharf.GetManager());
        EXPECT_EQ(wharf.GetManager()->GetPositionId(), c.post);
        EXPECT_EQ(player().GetWharfByManager(wharf.GetManager()), &wharf);

        EXPECT_FALSE(player().GetSellConveyorIsAuto(wharf.GetWharfIndex()));
        for (ManagerModel* seller : player().GetManagersByType(eManagerType::Selling)) seller->SetUsedCardNum(seller->GetPositionId() == c.post);
        EXPECT_TRUE(player().GetSellConveyorIsAuto(wharf.GetWharfIndex()));
        EXPECT_EQ(player().GetSellConveyorIsAuto(WharfIndex(500)), c.post == 9) << "wharves after the last one use the last manager";
        for (ManagerModel* seller : player().GetManagersByType(eManagerType::Selling)) seller->SetUsedCardNum(0);
    }
}
