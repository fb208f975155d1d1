// Where crates go: customers' orders, the market with its houses, and the restaurant.
#include "TestPlayer.h"
#include "Witness.h"
#include "core/TimeUtils.h"
#include "engine/time/Clock.h"
#include "models/interfaces/ITutorials.h"

using Lines = std::vector<std::string>;

namespace {
// Answers the game's questions about finished tutorials. The flags are read at each call, so a
// test can change them after it has registered the object.
struct TradeTutorials : ITutorials {
    bool order = true, shop = true, restaurant = true;
    bool HasFinishOrderTutorial() override { return order; }
    bool HasFinishShopTutorial() override { return shop; }
    bool HasFinishResantTutorial() override { return restaurant; }
};
}  // namespace

// ---------------------------------------------------------------- orders
TEST_F(PlayerTest, OrdersDependOnTheChapter) {
    Start();
    WarehouseModel& warehouse = *player().GetWarehouseModel();
    bool wasChest = false;
    // Sizes are random, so the checks give ranges and repeat: with `true` an order has 5 to 9
    // crates and no chest, with `false` twice as many, 10 to 18.
    for (int round = 0; round < 200; ++round) {
        OrderInfo blue = warehouse.GetNewOrderInfo(true, 0), other = warehouse.GetNewOrderInfo(false, 0);
        EXPECT_TRUE(blue.seafoodNeed[0] >= 5 && blue.seafoodNeed[0] <= 9 && !blue.isChest);
        EXPECT_TRUE(other.seafoodNeed[0] >= 10 && other.seafoodNeed[0] <= 18 && other.seafoodNeed[0] % 2 == 0);
        EXPECT_EQ(other.isChest, other.customer == "15");
        // The reward has one digit after the point: in "1.5" the point is at 1 and the size is 3.
        // Without a point, find returns npos and the check fails.
        EXPECT_EQ(blue.rewardMoney.find('.'), blue.rewardMoney.size() - 2);
        wasChest |= other.isChest;
    }
    EXPECT_TRUE(wasChest);
    // The 3 sets the size of the order, while the 0 above leaves it to chance.
    EXPECT_EQ(warehouse.GetNewOrderInfo(true, 3).seafoodNeed, std::vector<int>{3});

    for (int i = 0; i < 2; ++i) {  // to the third chapter, where orders are twice as large
        player().ChangeChapter();
        player().OnWorldReady();
    }
    // Machine 4 is the first of the second type. Once it is unlocked, orders can ask for a second
    // kind of seafood, which the count of kinds below relies on.
    machine(4).SetUnlocked(true);
    std::set<SeafoodType> kinds;
    for (int round = 0; round < 100; ++round) {
        OrderInfo order = player().GetWarehouseModel()->GetNewOrderInfo(false, 28);
        kinds.insert(order.seafoodTypes[0]);
        int least = order.seafoodTypes[0] == SeafoodType::Salmon ? 8 : 15;  // 28 crates / 4, doubled for scallops, plus 1 to 3
        EXPECT_TRUE(order.rewardStar >= least && order.rewardStar <= least + 2) << order.rewardStar;
        // The middle is 2.1, so the reward lies between 1.68 and 2.52. The bounds leave 0.03 on
        // both sides for rounding.
        float money = std::stof(order.rewardMoney);  // 1.5 x 28 crates / 20, up to a fifth more or less
        EXPECT_TRUE(money >= 1.65f && money <= 2.55f) << money;
    }
    EXPECT_EQ(kinds.size(), 2u);
}

TEST_F(PlayerTest, OrdersHaveNoChestsBeforeTheTutorials) {
    auto tables = Tables();
    Teach(*tables, eManagerType::OrderCd, SkillType::OrderCDReduce, 0, {130});
    Start(tables);
    TradeTutorials tutorials;
    SetService<ITutorials>(&tutorials);
    WarehouseModel& warehouse = *player().GetWarehouseModel();
    // With this machine unlocked, it is the unfinished tutorials that keep the orders to salmon.
    // In the second loop they are finished, and it is the automatic orders that rule out chests.
    machine(4).SetUnlocked(true);
    tutorials.order = tutorials.shop = false;
    for (int round = 0; round < 100; ++round) {
        OrderInfo order = warehouse.GetNewOrderInfo(false, 0);
        EXPECT_EQ(order.seafoodTypes[0], SeafoodType::Salmon);
        EXPECT_FALSE(order.isChest);
    }
    tutorials.order = tutorials.shop = true;
    warehouse.SetAutoOrderState(true);
    for (int round = 0; round < 100; ++round) EXPECT_FALSE(warehouse.GetNewOrderInfo(false, 0).isChest);

    player().GetManagerAt(eManagerType::OrderCd, 0)->SetLv(1);
    EXPECT_EQ(warehouse.GetOrderCD(), 10);  // the first five orders follow quickly
    DataStatic::playerRecord()->SetOrderFinishedNum(5);
    // The cooldown isn't held at zero: after five orders the manager's 130 carries it down to -10.
    EXPECT_EQ(warehouse.GetOrderCD(), -10);

    Witness witness;
    // Complete is set twice in a row, yet the sailing adventure hears of one order. The other two
    // states cause no call that the witness records.
    for (EOrderState state : {EOrderState::Delivery, EOrderState::Complete, EOrderState::Complete, EOrderState::CD}) warehouse.SetOrderState(state);
    EXPECT_EQ(witness.Heard(), Lines{"sailing order 1"});
}

// ---------------------------------------------------------------- market
TEST_F(PlayerTest, MarketUpgradesCostMoreAtHigherLevels) {
    Start();
    MarketInfo& info = player().GetMarketModel()->GetInfo();
    // This model shares the player's record through `info`, so levels written to the record below
    // change its prices.
    MarketModel profit(info, MarketUpgrade::Profit, &DicStatic::marketDatas()[0]);
    info.profitLv = {1};
    // The cost is 1000 x 1.12 to the power of the level: 1120 at level 1, and 29959.9 at level 30,
    // with the fraction dropped.
    EXPECT_EQ(profit.GetCurrentProfitLvUpCost(0), BigInteger(1120));
    info.profitLv = {30};
    EXPECT_EQ(profit.GetCurrentProfitLvUpCost(0), BigInteger(29959));
    EXPECT_EQ(profit.GetCurrentCapacity(0), 0);  // this model has only the profit's row

    Witness witness;
    witness.Listen(Events::OnMarketLvUp, "market", 2);
    profit.SetProfitLv(0, 31);
    profit.SetQueueLv(0, 2);
    // Profit also reports to the missions, the queue doesn't. "market 3" has one number though two
    // were asked for, as its event carries one argument.
    EXPECT_EQ(witness.Heard(), (Lines{"market 0 0", R"(LVL_Upgrade_MarketProfit {"ChapterId":0,"RoomIndex":0,"Lv":31})", "reach UpGrade MarketUpgrade -1: 31",
                                      "market 3", R"(LVL_Upgrade_MarketQueue {"ChapterId":0,"RoomIndex":0,"Lv":2})"}));
    EXPECT_THROW(profit.SetQueueLv(9, 2), std::out_of_range);
}

TEST_F(PlayerTest, EachMarketLineHasItsCapacity) {
    auto tables = Tables();
    for (int room = 1; room <= 4; ++room) {
        RoomData& row = tables->m_RoomData.emplace_back();
        row.RoomId = room;
        row.ChapterId = 7;
    }
    MarketData& row = tables->m_MarketData.emplace_back();
    row.Id = 2;
    row.ChapterId = 7;
    row.CounterId = 1;
    row.InitialValue = 2.5f;
    row.UpgradeValue = 0.3f;
    Start(tables);
    MarketInfo info;
    info.chapterId = 7;
    info.CapacityLvList = {4};
    info.QueueLvList = {1, 2, 3, 4, 5};
    // The constructor pads the record's capacity levels with 1 up to the chapter's four rooms. A
    // list that is already longer, like the queue's five, isn't cut.
    MarketModel market(info, MarketUpgrade::Capacity);
    EXPECT_EQ(info.CapacityLvList, (std::vector<int>{4, 1, 1, 1}));
    EXPECT_EQ(info.QueueLvList.size(), 5u);
    EXPECT_EQ(market.GetCurrentCapacity(0), 3);  // 3.7 is rounded down
    // The first line holds 3. The others have level 1, 2.5 + 0.3 = 2.8, and hold 2 each: 3 + 2 + 2
    // + 2 = 9.
    EXPECT_EQ(market.GetCurrentCapacity(), 9);
    EXPECT_EQ(market.GetCurrentQueue(0), 10);

    info.insideHeap = {5, -2, 4, 0, 0, 0, 7};
    // A negative count is taken as 0, so the sum is 5 + 4 + 7 = 16.
    EXPECT_EQ(market.GetCurrentInsideRemainingCount(), 16);
    EXPECT_EQ(market.GetCurrentSeafoodCapacityByRoom(-1), 7);
    EXPECT_EQ(market.GetCurrentSeafoodCapacityByRoom(7), 7);
    EXPECT_EQ(market.GetInsideCasesHeap(), (std::vector<int>{5, 0, 4, 0, 0, 0, 7, 0, 0}));
}

TEST_F(PlayerTest, BuildingTimeIsTheSameInAllTimeZones) {
    Start();
    Witness witness;
    witness.Listen(Events::OnMarketBuildStateChange, "market");
    witness.Listen(Events::UpdateSupermarketInfo, "time");
    witness.Listen(Events::OnRestaurantBuildStateChange, "restaurant");
    std::pair<IBuildPanelModel*, float> buildings[] = {{player().GetMarketModel(), 2700.0f}, {player().GetRestaurantModel(), 4500.0f}};
    for (auto [building, seconds] : buildings) {
        EXPECT_EQ(building->GetMaxUnlockTime(), seconds);
        building->SetBuildProgress(BuildProgress::Build);
        // Counted from the present clock, so the 5000 seconds that the first building pushes the
        // calendar don't shorten the second one's time.
        DateTime end = TimeUtils::GetDateTime().AddSeconds(seconds);
        building->SetUnlockTime(end);
        // The same end again is no change: the market's list has three "time" entries before the
        // unlock, for four calls.
        building->SetUnlockTime(end);
        Clock::PushCalendar(1000);
        EXPECT_NEAR(building->GetMaxUnlockTime(), seconds - 1000, 1);
        Clock::SetZone(-360);  // the player flies far to the west
        // An end kept in the old local time and compared with the new local clock would be off by
        // the whole shift.
        EXPECT_NEAR(building->GetMaxUnlockTime(), seconds - 1000, 1);
        // The end must come back in the present zone, since it is changed and passed straight in
        // again.
        building->SetUnlockTime(building->GetUnlockTime().AddSeconds(-100));  // the player watches a video in the new time zone
        EXPECT_NEAR(building->GetMaxUnlockTime(), seconds - 1100, 1);
        building->SetUnlockTime(building->GetUnlockTime().AddSeconds(100));
        Clock::SetZone(0);
        // With the 1000 seconds above that makes 5000, past both building times. The rest stops at
        // 0 and doesn't go negative.
        Clock::PushCalendar(4000);
        EXPECT_EQ(building->GetMaxUnlockTime(), 0);
        building->SetBuildProgress(BuildProgress::Unlock);
        building->SetUnlockTime(end.AddSeconds(100000));
        EXPECT_EQ(building->GetMaxUnlockTime(), 0);
    }
    EXPECT_EQ(witness.Heard(), (Lines{"market", "time", "time", "time", "market", "LVL_Unlock_Market_0", "count complete MarketComplete 1", "time",
                                      "restaurant 1", "restaurant 2"}));
}

TEST_F(PlayerTest, MarketHousesFollowTheirTable) {
    auto tables = Tables();
    for (int id : {7, 12}) {
        MarketHouseData& row = tables->m_MarketHouseData.emplace_back();
        row.Id = id;
        row.ChapterCondition = 0;  // the second chapter, whose houses the first one also has
        // A cost of 0 makes house 7 open from the start, while house 12 begins locked.
        row.Cost = id == 7 ? "0" : "100";
        row.InitialBuyNum = 3;
        row.BuyNumValue = 1;
        row.InitialBuyNumCost = "1000";
        row.BuyNumCostValue = 1.1f;
        row.InitialRefreshTimeCost = "500";
        row.RefreshTimeCostValue = 2;
        row.InitialRefreshTime = 30;
        row.RefreshTimeValue = 2;
        row.RefreshTimeEvolveLv = 5;
    }
    Start(tables);
    MarketModel& market = *player().GetMarketModel();
    ASSERT_EQ(market.GetRoomModels().size(), 2u);
    EXPECT_EQ(market.GetMarketRoomModelById(7)->GetBuildProgress(), BuildProgress::Unlock);
    // The icon ends with the house's place in the table, not its id: 7 is first and 12 second.
    EXPECT_EQ(market.GetMarketRoomModelById(7)->GetIcon(), "MarketRoom/0_1");
    MarketRoomModel& house = *market.GetMarketRoomModelById(12);
    EXPECT_EQ(house.GetIcon(), "MarketRoom/0_2");
    EXPECT_EQ(house.GetBuildProgress(), BuildProgress::Lock);

    Witness witness;
    witness.Listen(Events::OnMarketRoomUnlock, "house");
    witness.Listen(Events::OnMarketRoomRefreshLvChange, "faster", 0);
    house.SetBuildProgress(BuildProgress::Unlock);
    house.SetBuyNumLv(2);
    house.SetRefreshTimeLv(4);
    // The order is part of the check: the unlock and the purchase level tell analytics first, but
    // the refresh level raises its event first.
    EXPECT_EQ(witness.Heard(), (Lines{R"(LVL_Unlock_MarketHouse {"ChapterId":0,"RoomIndex":12})", "house 12",
                                      R"(LVL_Upgrade_MarketHouseValue {"ChapterId":0,"RoomIndex":12,"CapacityLv":2})", "reach UpGrade Room 12: 2", "faster",
                                      R"(LVL_Upgrade_MarketHouseCD {"ChapterId":0,"RoomIndex":12,"SpeedLv":4})"}));
    // Purchases and waiting time change by a fixed step per level: 3 + 1 x 2 = 5 and 30 - 2 x 4 =
    // 22. Prices grow by a factor: 1000 x 1.1 x 1.1 = 1210 and 500 x 2 x 2 x 2 x 2 = 8000.
    EXPECT_EQ(house.GetCurrentBuyNum(), 5);
    EXPECT_EQ(house.GetCurrentBuyNumCost(), BigInteger(1210));
    EXPECT_EQ(house.GetCurrentRefreshTime(), 22);
    EXPECT_EQ(house.GetCurrentRefreshTimeCost(), BigInteger(8000));
    EXPECT_FALSE(house.GetCurrentHyperState());
    house.SetRefreshTimeLv(5);
    EXPECT_TRUE(house.GetCurrentHyperState());
}

// ---------------------------------------------------------------- restaurant
namespace {
// Teaches the skills and starts the player in its constructor, so the tests here don't call Start
// themselves.
class RestaurantTest : public PlayerTest {
protected:
    RestaurantTest() {
        auto tables = Tables();
        for (int id : {1, 2, 3, 4}) {
            CantingData& row = tables->m_CantingData.emplace_back();
            row.Id = id;
            // Rows 1 and 2 have the same bench numbers as rows 3 and 4. A search that ignored the
            // chapter would find the first two, whose incomes and costs are left unset.
            row.SushiCounterId = (id - 1) % 2 + 1;
            row.ChapterId = id < 3 ? 2 : 0;    // 0: the second chapter, whose benches the first one also has
            if (row.ChapterId == 2) continue;  // benches of another chapter with the same numbers
            row.UnlockCost = id == 3 ? "0" : "50";
            row.IncomeMaxLv = 100;
            row.Income = 10;
            row.IncomeValue = 2;
            row.IncomeCost = row.EfficiencyCost = "1000";
            row.IncomeCostValue = row.EfficiencyCostValue = 1.1f;
            row.EnvolveLv = {10};
            row.EfficiencyMaxLv = 3;
            row.ProcessTime = {6, 5, 4};
        }
        // The value 1 leaves a bench as its row says while no chef is hired. At level 1 the chef
        // gives 1.5 times the income, 12 x 1.5 = 18, and 2 dishes at a time.
        Teach(*tables, eManagerType::RestaurantChef, SkillType::RestaurantPrice, 1, {1.5f});
        Teach(*tables, eManagerType::RestaurantChef, SkillType::RestaurantCapacity, 1, {2});
        Start(tables);
    }
    RestaurantModel& restaurant() { return *player().GetRestaurantModel(); }
    // Writes the piles in their order, such as "E3 T48 " for 3 crates of eel and 48 of tuna.
    static std::string Text(const std::vector<RestaurantCasesInfo>& piles) {
        std::string text;
        for (auto& pile : piles) text += fmt::format("{}{} ", EnumName(pile.type)[0], pile.count);
        return text;
    }
};
}  // namespace

TEST_F(RestaurantTest, BenchesFollowTheirTable) {
    CookingBenchModel &bench = *restaurant().GetBenchModel(1), &second = *restaurant().GetBenchModel(2);
    EXPECT_EQ(std::pair(second.GetCurrentIncomeLv(), second.GetCurrentSpeedLv()), std::pair(1, 1)) << "a new bench has level 1";
    // Income is 10 + 2 x level, and the price is 1000 x 1.1 to the power of the level. Level 0
    // counts as 1, and 120 as the highest, 100. Fractions are dropped, and a large price keeps its
    // leading digits: 13780612 becomes 13780000. The look changes at level 10, after which the
    // next jump is the highest level.
    struct {
        int level;
        const char *income, *price;
        int look, next;
    } cases[] = {{0, "12", "1100", 0, 10}, {1, "12", "1100", 0, 10}, {9, "28", "2357", 0, 10}, {10, "30", "2593", 1, 100},
                 {100, "210", "13780000", 1, 100}, {120, "210", "13780000", 1, 100}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.level);
        bench.SetIncomeLv(c.level);
        EXPECT_EQ(bench.GetCurrentIncome().ToString(), c.income);
        EXPECT_EQ(bench.GetCurrentIncomeLvUpCost().ToString(), c.price);
        EXPECT_EQ(bench.GetCurrentSushiLv(), c.look);
        EXPECT_EQ(bench.GetNextIncomeJumpLv(), c.next);
    }
    bench.SetIncomeLv(1);
    // Level 0 is read as 1 and 9 as the highest, 3. The last round leaves the bench at 4 seconds,
    // which the income per minute below needs.
    for (auto [level, seconds] : {std::pair(0, 6), {1, 6}, {3, 4}, {9, 4}}) {
        bench.SetSpeedLv(level);
        EXPECT_EQ(bench.GetCurrentSpeed(), seconds) << level;
    }
    EXPECT_EQ(restaurant().GetIncomePerMin(), BigInteger(180 + 120));  // 12 points every 4 seconds, and 12 every 6 seconds
    bench.GetManager()->SetLv(1);
    EXPECT_EQ(bench.GetCurrentIncome(), BigInteger(18));
    for (bool isHired : {false, true}) {
        if (isHired) second.GetManager()->SetLv(1);
        EXPECT_EQ(second.GetCurrentIncome(), BigInteger(isHired ? 18 : 12)) << "a chef raises the income of one bench";
        EXPECT_EQ(second.GetAddSushiCount(), isHired ? 2 : 1) << "a chef makes more dishes at one bench";
    }
    EXPECT_TRUE(bench.GetTitleName().ends_with(" 01"));

    bench.AddBenchFish(SeafoodType::Eel);
    bench.AddCuttingSushi();
    EXPECT_EQ(bench.GetBenchFood(), 2);
    for (int plate = 0; plate < 3; ++plate) bench.CreateSushi();
    EXPECT_EQ(bench.GetCuttingBoardFood(), 0);

    Witness witness;
    witness.Listen(Events::OnRestaurantBenchUnlock, "bench");
    EXPECT_EQ(restaurant().Lv(), 1);
    restaurant().GetBenchModel(2)->SetBuildProgress(BuildProgress::Unlock);
    // The witness hears of the bench once, so this call raises no second event for it.
    restaurant().CheckUnlock();
    EXPECT_EQ(restaurant().Lv(), 2);
    bench.SetIncomeLv(2);
    EXPECT_EQ(witness.Heard(), (Lines{"bench 2", "reach UpGrade RestaurantUpgrade -1: 2"}));
    // Benches are looked up by their number in the chapter; 3 is a row's id and finds nothing.
    EXPECT_EQ(restaurant().GetBenchModel(3), nullptr);
}

TEST_F(RestaurantTest, MovesCratesFromTheFactoryToTheWarehouse) {
    SeafoodType fish;
    // Without stock the call fails but still writes Salmon to `fish`.
    EXPECT_FALSE(restaurant().GetRandomSeafood(fish));
    EXPECT_EQ(fish, SeafoodType::Salmon);
    restaurant().AddBoxToFactoryOutside(SeafoodType::Tuna, 48);
    restaurant().AddBoxToFactoryOutside(SeafoodType::Eel, 3);
    restaurant().AddBoxToFactoryOutside(SeafoodType::Tuna, 5);
    // The argument counts piles, not crates: two move and the later tuna stays behind as a pile of
    // its own. The 9 below asks for more than there are and moves what is left.
    restaurant().AddBoxToRastaurantOutside(2);
    EXPECT_EQ(Text(restaurant().GetRestaurantOutCases()), "E3 T48 ");
    EXPECT_EQ(Text(restaurant().GetFactoryOutCases()), "T5 ");
    restaurant().AddBoxToRastaurantOutside(9);
    restaurant().AddToWarehouse(restaurant().GetRestaurantOutCases()[0]);
    EXPECT_EQ(Text(restaurant().GetRestaurantOutCases()), "T48 T5 ");
    // The stock of a kind stops at 50, where 48 + 5 would be 53.
    restaurant().AddToWarehouse(restaurant().GetRestaurantOutCases());
    EXPECT_EQ(Text(restaurant().GetRestaurantOutCases()), "");
    EXPECT_EQ(restaurant().GetStock(SeafoodType::Tuna), 50);
    // Four are taken from a stock of three, which ends at 0. That leaves tuna as the one kind a
    // random choice can give.
    for (int i = 0; i < 4; ++i) restaurant().RemoveSeafood(SeafoodType::Eel);
    EXPECT_EQ(restaurant().GetStock(SeafoodType::Eel), 0);
    EXPECT_TRUE(restaurant().GetRandomSeafood(fish));
    EXPECT_EQ(fish, SeafoodType::Tuna);

    restaurant().AddBoxToFactoryOutside(SeafoodType::Eel, 3);
    TradeTutorials tutorials;
    tutorials.restaurant = false;
    SetService<ITutorials>(&tutorials);
    ChapterModel& chapter = *player().GetCurrentNormalChapter();
    // Built while the restaurant's tutorial is unfinished, the new model starts without stock or
    // piles. The checks call restaurant() again and so see the new model, not the old one.
    chapter.UpdateInfo(false);  // creates a new restaurant model for the same record
    EXPECT_EQ(restaurant().GetStock(SeafoodType::Tuna), 0);
    EXPECT_EQ(Text(restaurant().GetFactoryOutCases()), "");
}

// ---------------------------------------------------------------- the game's own tables
TEST_F(PlayerTest, EachChapterWorksWithTheGamesTables) {
    Start(ShippedTables());
    // Repeats the checks in each chapter until none follows. The chapter is fetched anew in each
    // round, because ChangeChapter makes another one current.
    for (;;) {
        ChapterModel& chapter = *player().GetCurrentNormalChapter();
        SCOPED_TRACE(chapter.GetId());
        // Drops earlier messages, so that an error found at the end of the round comes from this
        // chapter's checks.
        Log::Clear();
        for (MachineModel* machine : chapter.GetAllMachine()) {
            machine->SetUnlocked(true);
            EXPECT_GT(machine->GetCurrentIncomePerMin(), BigInteger(0)) << machine->GetId();
            EXPECT_GT(machine->GetCurrentIncomeLvUpCost(), BigInteger(1)) << machine->GetId();
        }
        for (WharfModel* wharf : player().GetAllWharfModel()) {
            EXPECT_GT(wharf->GetCurrentShipSpeed(), 0) << wharf->GetWharfId();
            EXPECT_GT(wharf->GetFishAmount(), 0) << wharf->GetWharfId();
            EXPECT_TRUE(wharf->GetManager()) << wharf->GetWharfId();
        }
        EXPECT_FALSE(chapter.GetMarketModel()->GetRoomModels().empty());
        for (const auto& house : chapter.GetMarketModel()->GetRoomModels()) EXPECT_GT(house->GetCurrentBuyNum(), 0) << house->GetId();
        MarketInfo& market = chapter.GetMarketModel()->GetInfo();
        for (const auto& room : chapter.GetRooms()) {
            int index = room->GetRoomId() - 1;
            EXPECT_GT(MarketModel(market, MarketUpgrade::Profit, index).GetCurrentProfit(index), 0) << index;
            EXPECT_GT(MarketModel(market, MarketUpgrade::Capacity, index).GetCurrentCapacity(index), 0) << index;
            EXPECT_GT(chapter.GetMarketModel()->GetCurrentEfficiency(index), 0) << index;
        }
        EXPECT_FALSE(chapter.GetRestaurantModel()->GetAllBenchModel().empty());
        for (const auto& bench : chapter.GetRestaurantModel()->GetAllBenchModel()) {
            EXPECT_GT(bench->GetCurrentIncome(), BigInteger(0)) << bench->Id();
            EXPECT_GT(bench->GetCurrentSpeed(), 0) << bench->Id();
            EXPECT_GT(bench->GetAddSushiCount(), 0) << bench->Id();
        }
        EXPECT_GT(std::stof(chapter.GetWarehouseModel()->GetNewOrderInfo(false, 0).rewardMoney), 0);
        EXPECT_EQ(Log::Find("error: "), Lines{});  // no row was missing
        if (!player().GetNextNormalChapter()) break;
        player().ChangeChapter();
        player().OnWorldReady();
    }
    // The checks in the loop would also pass if the walk ended early, so the last chapter's index
    // is checked too.
    EXPECT_EQ(player().GetCurrentChapterUseIndex(), 6);
}
