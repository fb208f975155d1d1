// Bonuses of managers and towns. Each bonus comes from the right manager and skill.
#include "TestPlayer.h"
#include "models/interfaces/ITowns.h"
#include "models/interfaces/ITutorials.h"

TEST_F(PlayerTest, EachBonusComesFromItsManager) {
    using M = eManagerType;
    using S = SkillType;
    PlayerModel* p = nullptr;
    struct {
        M type;
        S skill;
        float value;  // the skill's value before the manager is hired
        std::function<double()> bonus;
        double expected;
    } cases[] = {
        {M::Ship, S::ShipSpeed, 1.5f, [&] { return p->GetShipSpeedByManager(WharfIndex(0)); }, 1.5},
        {M::Ship, S::ShipFishExtraNum, 2, [&] { return p->GetShipFishExtraNumByManager(WharfIndex(0)); }, 2},
        {M::Carry, S::CarryNum, 3, [&] { return p->GetCarryNumByManager(); }, 4},
        {M::Carry, S::CarrySpeedPlus, 1.25f, [&] { return p->GetCarrySpeedByManager(); }, 1.25},
        {M::Carry, S::CarryPorterNum, 0, [&] { return p->GetCarryPorterNumByManager(); }, 1},
        {M::Trans, S::TransSpeedPlus, 1.5f, [&] { return p->GetTransSpeedByManager(); }, 1.8},
        {M::Click, S::ClickNum, 2, [&] { return p->GetClickSubNumByManager(); }, 3},
        {M::OrderCash, S::OrderRewardPlus, 150, [&] { return p->GetOrderCashByManager(); }, 1.5},
        {M::OrderStar, S::OrderStarPlus, 250, [&] { return p->GetOrderStarByManager(); }, 2},
        {M::OrderCd, S::OrderCDReduce, 20, [&] { return p->GetOrderTimeByManager(); }, 20},
        {M::MarketCarry, S::MarketCarrySpeed, 1.75f, [&] { return p->GetMarketCarrySpeedByManager(); }, 1.75},
        {M::MarketCarry, S::MarketCarryCapacity, 6, [&] { return p->GetMarketCarryCapacityByManager(); }, 6},
        {M::MarketCarry, S::MarketWorkerCapacity, 7, [&] { return p->GetMarketWorkerCapacityByManager(); }, 7},
        {M::MarketSelling, S::MarketSellTime, 9, [&] { return p->GetMarketSellTimeByManager(2); }, 9},
        {M::MarketSelling, S::MarketSellPlus, 2.5f, [&] { return p->GetMarketCashByManager(2); }, 2.5},
        {M::RestaurantChef, S::RestaurantPrice, 3.5f, [&] { return p->GetRestaurantPrice(1); }, 3.5},
        {M::RestaurantChef, S::RestaurantCapacity, 4, [&] { return p->GetRestaurantCapacity(1); }, 4},
        {M::RestaurantWaiter, S::RestaurantTip, 20, [&] { return p->GetRestaurantTip(); }, 0.2},
        {M::RestaurantCarry, S::RestaurantCarrySpeed, 5, [&] { return p->GetRestaurantCarrySpeed(); }, 5},
        {M::SailingCaptain, S::SailingCaptainSpeed, 1.1f, [&] { return p->GetShipSpeedBuffBySailingCaptain(); }, 1.1},
        {M::Town, S::TownBuildingIncomePlus, 2.25f, [&] { return p->GetTownBuildingIncomePlus(3); }, 2.25},
        {M::ChristmasOrderCash, S::OrderRewardPlus, 250, [&] { return p->GetChristmasOrderCashByManager(); }, 2.5},
        {M::ChristmasOrderStar, S::OrderStarPlus, 350, [&] { return p->GetChristmasOrderStarByManager(); }, 3},
        {M::ChristmasOrderCd, S::OrderCDReduce, 15, [&] { return p->GetChristmasOrderTimeByManager(); }, 15},
        {M::NetFishPearl, S::PearlCost, 80, [&] { return p->GetNetFishPearlCost(); }, 0.8},
        {M::NetFishLucky, S::NetFishLucky, 3, [&] { return p->GetNetFishLucky(); }, 3},
        {M::NetFishLines, S::NetFishWorkerCount, 8, [&] { return p->GetNetFishWorkerCount(); }, 8},
        {M::NetFishLines, S::NetFishUpgrade, 2, [&] { return p->GetNetFishLinesLevel(); }, 2},
    };
    auto tables = Tables();
    for (auto& c : cases) Teach(*tables, c.type, c.skill, c.value, {c.value + 1});
    Teach(*tables, M::RestaurantWaiter, S::RestaurantAuto, 0, {1});
    Teach(*tables, M::Town, S::TownBuildingIncomeAutoCollect, 0, {1});
    Start(tables);
    p = &player();
    // The levels of other managers must not change the results.
    for (M type : {M::MarketSelling, M::RestaurantChef, M::Town}) p->GetManagersByType(type)[0]->SetLv(1);
    for (auto& c : cases) EXPECT_NEAR(c.bonus(), c.expected, 1e-6) << EnumName(c.type) << " " << EnumName(c.skill);

    EXPECT_FALSE(p->GetRestaurantAuto() || p->GetTownBuildingIncomeAutoCollect(3));
    p->GetManagersByType(M::RestaurantWaiter)[0]->SetLv(1);
    p->GetManagersByType(M::Town)[2]->SetLv(1);
    EXPECT_TRUE(p->GetRestaurantAuto() && p->GetTownBuildingIncomeAutoCollect(3));
    EXPECT_FALSE(p->GetTownBuildingIncomeAutoCollect(2));
    p->GetManagersByType(M::Carry)[1]->SetLv(1);  // the first manager sets the porters' load, the second one their speed
    EXPECT_EQ(p->GetCarryNumByManager(), 4);
    EXPECT_FLOAT_EQ(p->GetCarrySpeedByManager(), 2.25f);
}

TEST_F(PlayerTest, TheFirstGuestOfTheTutorialGivesATip) {
    Start();
    struct : ITutorials {
        bool isFinished = false;
        bool HasFinishResantTutorial() override { return isFinished; }
    } tutorials;
    SetService<ITutorials>(&tutorials);
    EXPECT_FLOAT_EQ(player().GetCurrentRestaurantTips(), 2);
    EXPECT_FLOAT_EQ(player().GetCurrentRestaurantTips(), 0.1f);
    AppStatic().isTutorialTips = false;
    tutorials.isFinished = true;
    EXPECT_FLOAT_EQ(player().GetCurrentRestaurantTips(), 0.1f);
}

TEST_F(PlayerTest, BonusesOfSeveralTownsAreCombined) {
    auto tables = Tables();
    for (int id : {1, 2}) tables->m_TownData.emplace_back().TownId = id;
    Start(tables);
    struct : ITowns {
        bool isBuilt = false;
        float discounts[2] = {0.25f, 0.25f};
        bool HasTowns() override { return isBuilt; }
        float GetBuff(size_t town, TownBuffType type, int) override {
            return type == TownBuffType::MachineUpgradeDiscount ? discounts[town] : type == TownBuffType::MachineIncomeBuff ? 1.5f + 0.5f * float(town) : 1;
        }
    } towns;
    SetService<ITowns>(&towns);
    machine().SetIncomeLv(24);
    EXPECT_EQ(player().GetTownBuff(TownBuffType::MachineUpgradeDiscount, 1), 1);
    EXPECT_EQ(machine().GetCurrentIncomeLvUpCost(), BigInteger(8586));
    towns.isBuilt = true;
    EXPECT_EQ(player().GetTownBuff(TownBuffType::MachineIncomeBuff, 1), 3);
    EXPECT_EQ(machine().GetCurrentIncomeLvUpCost(), BigInteger(4293));
    towns.discounts[1] = 0.9f;
    EXPECT_EQ(player().GetTownBuff(TownBuffType::MachineUpgradeDiscount, 1), 0) << "discounts never make the price negative";
}
