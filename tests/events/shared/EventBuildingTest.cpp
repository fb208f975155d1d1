// A building of an event world: income per visit, price of a level, and the next jump.
#include "../../models/TestPlayer.h"
#include "core/TimeUtils.h"
#include "data/tables/DicStatic.h"
#include "engine/time/Clock.h"
#include "events/shared/EventBuildingModel.h"
#include "shop/WorldOffers.h"

namespace {
struct Tank : EventBuildingModel {
    template <class Row>
    explicit Tank(const Row& row, GameType world = GameType::Aquarium) : EventBuildingModel(world, eManagerType::Aquarium, Rules::Of(row)) {}
    std::string GetTittle() override { return ""; }
    std::string GetMachineIcon() override { return ""; }
    bool GetExtraBoolInfo() override { return true; }
    std::string GetExtraSpriteInfo() override { return ""; }
    std::string GetExtraStringInfo() override { return ""; }
    bool OnClickBuyMoney() override { return true; }
    int& Level() const override { return level; }
    mutable int level = 0;
};
}  // namespace

struct EventBuildingTest : PlayerTest {};

TEST_F(EventBuildingTest, IncomeGrowsWithLevelsAndJumps) {
    Start(ShippedTables());
    Tank tank(DicStatic::Rows<GalleryData>().at(0));
    EXPECT_EQ(tank.GetCurrentIncome(), 0);
    EXPECT_EQ(tank.GetNextIncome(), 0) << "a locked building has no income";
    for (auto [level, income] : {std::pair(24, 64), {25, 99}, {49, 255}, {50, 354}}) {
        tank.SetLv(level);
        EXPECT_EQ(tank.GetCurrentIncome(), income) << "at level " << level;
    }
    struct {
        int level, from, to;
        float now, next;
    } ways[] = {{10, 0, 25, 1, 1.5f}, {25, 25, 50, 1.5f, 2}, {40, 25, 50, 1.5f, 2}, {160, 0, 200, 5, 5}};
    for (auto way : ways) {
        tank.SetLv(way.level);
        EXPECT_EQ(tank.GetCurIncomeJumpLv(), way.from) << way.level;
        EXPECT_EQ(tank.GetNextIncomeJumpLv(), way.to) << way.level;
        EXPECT_EQ(tank.GetCurrentIncomeJumpValue(), way.now) << way.level;
        EXPECT_EQ(tank.GetNextIncomeJumpValue(), way.next) << way.level;
    }
    tank.SetLv(201);
    EXPECT_EQ(tank.Lv(), 160) << "a level above the maximum is ignored";
}

TEST_F(EventBuildingTest, VideosDoubleTheIncomeForATime) {
    Start(ShippedTables());
    for (GameType world : {GameType::Aquarium, GameType::LegoLand}) {
        Tank building(DicStatic::Rows<GalleryData>().at(0), world);
        building.SetLv(50);
        BigInteger usual = building.GetCurrentIncome();
        WorldOffers::SetLastRevenueADTime(world, TimeUtils::GetDateTime().AddSeconds(3600));
        EXPECT_EQ(building.GetCurrentIncome(), usual * 2) << "the income is doubled: " << EnumName(world);
        Clock::PushCalendar(3601);
        EXPECT_EQ(building.GetCurrentIncome(), usual) << "the income is no longer doubled: " << EnumName(world);
    }
}

// Each level of a tank or ride brings a higher income per visit, from the first to the last.
TEST_F(EventBuildingTest, EachLevelIncreasesTheIncome) {
    Start(ShippedTables());
    auto check = [](const auto& rows) {
        EXPECT_FALSE(rows.empty());
        for (const auto& row : rows) {
            Tank building(row);
            building.SetLv(1);
            for (int level = 1; level < row.MaxLv; ++level) {
                BigInteger next = building.GetNextIncome();
                EXPECT_GT(next, building.GetCurrentIncome()) << row.Name << " at level " << level;
                building.SetLv(level + 1);
                EXPECT_EQ(building.GetCurrentIncome(), next) << row.Name << " at level " << level + 1;
            }
        }
    };
    check(DicStatic::Rows<GalleryData>());
    check(DicStatic::m_legoMachineDatas());
}

TEST_F(EventBuildingTest, OpeningCostsItsPriceOnce) {
    Start(ShippedTables());
    GalleryData row = DicStatic::Rows<GalleryData>().at(1);
    Tank tank(row);
    player().SetAquariumMoney(1499, false);
    tank.OnClickBuild();
    EXPECT_FALSE(tank.IsUnlock());
    player().SetAquariumMoney(3100, false);
    tank.OnClickBuild();
    tank.OnClickBuild();
    EXPECT_EQ(tank.Lv(), 1);
    EXPECT_EQ(player().GetAquariumMoney(), 1600);
    EXPECT_EQ(tank.GetCurrentLvUpCost(), 321);
}
