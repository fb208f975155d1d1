/*
 * Checks how missions count progress, when they appear and what they pay, with handmade tables and
 * without opening real panels. Begin() puts a test's rows into the tables and sets up the shared
 * MissionManager, so it comes before all other steps. The tests then report events by type, child
 * and object, or change the models and call InitMission() again, and claim missions by id. Results
 * are read from the player's amounts, from the missions' values and from a recorder that takes the
 * place of the panels.
 */
#include <fmt/ranges.h>

#include "../models/TestPlayer.h"
#include "data/records/TradeInfo.h"
#include "minigames/mergegems/MergeGemSystem.h"
#include "missions/MissionManager.h"
#include "missions/TaskPanel.h"
#include "models/ManagerModel.h"
#include "models/interfaces/IPanels.h"

using Type = eMissionType;
using Child = eMissionChildType;

class MissionsTest : public PlayerTest {
protected:
    // Stands in for the panels and writes each call into one string, so that a single comparison
    // checks number and order of the calls. Each entry ends with a space: two chests give "chest 1
    // chest 1 ".
    struct Panels : IPanels {
        std::string opened;
        void OpenChest(ChestType type) override { opened += fmt::format("chest {} ", int(type)); }
        void OpenStarReward(const std::vector<PropInfo>& props, int star) override {
            opened += fmt::format("star {} ", star);
            for (const PropInfo& prop : props) brought.push_back(prop.PropNum);
        }
        std::vector<int> brought;  // amounts of all rewards that OpenStarReward() received
    } panels;

    // The reward is a prop's id and an amount: "3_2" pays two gems. An object of -1 accepts events
    // for each object. A mission of group 1 appears with the chapter's first star.
    static MissionData Row(int id, const char* target, const char* reward, Type type, Child child, int object, int experience = 0, int group = 0) {
        MissionData row;
        row.Id = row.MissionID = id;
        row.TargetValue = target;
        row.Reward = reward;
        row.MissionType = int(type);
        row.MissionChildType = int(child);
        row.ExtParam = object;
        row.StarExperience = experience;
        row.StarGroup = group;
        return row;
    }
    // The order matters: Start() provides the player, whose current chapter gives the rows their
    // SceneId. Init() then reads the tables again, now with the rows, and InitMission() comes last
    // because it needs tables and services.
    void Begin(std::vector<MissionData> rows) {
        auto tables = Tables();
        // The experience for each of the five stars: 10 for the first, 20 more for the second, and
        // so on.
        tables->m_ChapterData[0].NeedStarExperience = "10,20,30,40,50";
        // Two benches, so that tests can give the restaurant different levels.
        for (int id : {1, 2}) {
            CantingData& bench = tables->m_CantingData.emplace_back();
            bench.Id = bench.SushiCounterId = id;
        }
        Start(tables);
        for (MissionData& row : rows) row.SceneId = player().GetCurrentChapterUseIndex();
        tables->m_MissionData = std::move(rows);
        DicStatic::Init(tables);
        SetService<IPanels>(&panels);
        SetService<IMissions>(&missions());
        missions().InitMission();
    }
    MissionManager& missions() { return MissionManager::Inst(); }
    ChapterModel& chapter() { return *player().GetCurrentNormalChapter(); }
    std::vector<int> Shown() {
        std::vector<int> ids;
        for (MissionModel* mission : missions().GetTopTreeMissions()) ids.push_back(mission->MissionId());
        return ids;
    }
};

TEST_F(MissionsTest, PayGemsStarsChestsAndCoins) {
    Begin({Row(1, "1", "3_2", Type::complete, Child::Order, -1), Row(2, "1", "2_5", Type::complete, Child::Order, -1), Row(3, "1", "5_2", Type::complete, Child::Order, -1),
           Row(4, "1", "1_7500", Type::complete, Child::Order, -1), Row(5, "1", "1_50000000000", Type::complete, Child::Order, -1)});
    int gems = player().GetGem(), stars = player().GetStar();
    BigInteger money = player().GetMoney();
    // One order finishes all five missions, because each has the target 1 and accepts any object.
    missions().AddMissionCurrentValueByType(Type::complete, Child::Order, 1);
    for (int id : {1, 2, 3, 4, 4}) missions().ComplereMissionByMissionId(id);  // a second claim of mission 4 must pay nothing
    EXPECT_EQ(player().GetGem() - gems, 2);
    EXPECT_EQ(player().GetStar() - stars, 5);
    // The reward "5_2" means two chests, and each opens on its own.
    EXPECT_EQ(panels.opened, "chest 1 chest 1 ");
    EXPECT_EQ(player().GetMoney() - money, 7500);
    missions().ComplereMissionByMissionId(5);
    // 50000000000 is too large for 32 bits, so the amount must stay a big number all the way. The
    // 7500 from mission 4 are still included.
    EXPECT_EQ(player().GetMoney() - money, BigInteger(50000007500));
    EXPECT_EQ(Shown(), std::vector<int>());
}

TEST_F(MissionsTest, CarryExtraExperienceOverToTheNextStar) {
    Begin({Row(1, "1", "3_2", Type::complete, Child::Order, -1, 34), Row(2, "1", "3_2", Type::complete, Child::Order, -1, 1), Row(3, "5", "3_2", Type::complete, Child::Order, 2, 1, 1)});
    EXPECT_EQ(Shown(), (std::vector{1, 2}));
    missions().AddMissionCurrentValueByType(Type::complete, Child::Order, 1);
    missions().ComplereMissionByMissionId(1);
    // The first star takes 10 of the 34, and 24 are left. That would be enough for the second
    // star, too, but one gain brings only one star. The progress stops at 1 although 24/20 is
    // more.
    EXPECT_EQ(fmt::format("{} {}/{} {}", chapter().GetStarNum(), chapter().GetCurStarExp(), chapter().GetCurStarMaxExp(), chapter().GetStarProgress()), "1 24/20 1");
    // Mission 3 belongs to group 1 and has appeared with the first star.
    EXPECT_EQ(Shown(), (std::vector{2, 3}));
    missions().ComplereMissionByMissionId(2);
    // 24 and 1 make 25. The second star takes 20 of them, so 5 remain towards the 30 for the
    // third.
    EXPECT_EQ(fmt::format("{} {}/{}", chapter().GetStarNum(), chapter().GetCurStarExp(), chapter().GetCurStarMaxExp()), "2 5/30");
    EXPECT_EQ(panels.opened, "star 1 star 2 ");
}

TEST_F(MissionsTest, GiveEachStarsOwnRewards) {
    Begin({});
    // Commas separate the stars and "&" the rewards of one star: the first star brings the amounts
    // 1 and 2, the fifth 6 and 7. The amounts are all different, so a reward given with the wrong
    // star shows up.
    const_cast<ChapterData&>(*DicStatic::GetChapterDataById(chapter().GetId())).StarRewards = "3_1&5_2,3_3,3_4,3_5,3_6&1_7";
    // Each of the first five gains is exactly what its star needs. The sixth comes after the last
    // star and must open nothing.
    for (int experience : {10, 20, 30, 40, 50, 60}) chapter().AddStarExp(experience);
    EXPECT_EQ(panels.opened, "star 1 star 2 star 3 star 4 star 5 ");
    EXPECT_EQ(panels.brought, (std::vector{1, 2, 3, 4, 5, 6, 7}));
}

TEST_F(MissionsTest, CountOnlyWhatTheyRequire) {
    Begin({Row(1, "3", "3_2", Type::complete, Child::Order, -1), Row(2, "3", "3_2", Type::complete, Child::Order, 7), Row(3, "50", "3_2", Type::UpGrade, Child::Room, 99),
           Row(4, "3", "3_2", Type::complete, Child::Order, -1, 0, 1), Row(5, "50", "3_2", Type::UpGradeSecond, Child::Room, 99),
           Row(6, "50", "3_2", Type::UpGrade, Child::Machine, 99)});
    missions().AddMissionCurrentValueByType(Type::complete, Child::Order, 1);
    missions().AddMissionCurrentValueByType(Type::complete, Child::Order, 7);
    for (int level : {40, 30}) missions().UpdateMissionCurrentValueByType(Type::UpGrade, Child::Room, 99, level);  // progress never decreases
    // Orders finished in another type of game don't count for these missions, so this event must
    // change nothing.
    AppStatic().GameType = GameType::Town;
    missions().AddMissionCurrentValueByType(Type::complete, Child::Order, 7);
    AppStatic().GameType = GameType::Normal;
    std::vector<int> values;
    for (int id : {1, 2, 3, 4, 5, 6}) values.push_back(missions().GetMissionById(id)->CurrentValue());
    // Mission 1 accepts any object and counts both orders, mission 2 only the one for object 7.
    // Mission 3 keeps 40 when 30 is reported. Mission 4 stays at 0 because its group hasn't
    // appeared yet, and missions 5 and 6 differ from the reported event in type or child.
    EXPECT_EQ(values, (std::vector{2, 1, 40, 0, 0, 0}));
    // Two of three is cut to two decimals, not rounded to 0.67.
    EXPECT_FLOAT_EQ(missions().GetMissionById(1)->Progress(), 0.66f);
    EXPECT_FALSE(missions().IsAnyFinished());
}

TEST_F(MissionsTest, IncludeWhatThePlayerReachedBefore) {
    // Missions 1 and 5 to 8 appear with the next star. Mission 3 counts finished orders.
    Begin({Row(1, "5", "3_2", Type::UpGrade, Child::Machine, 1, 0, 1), Row(2, "1", "3_2", Type::UnLock, Child::Machine, 1), Row(3, "5", "3_2", Type::complete, Child::Order, -1),
           Row(4, "5", "3_2", Type::UpGrade, Child::Machine, 2),
           Row(5, "9", "3_2", Type::UpGrade, Child::MarketUpgrade, -1, 0, 1), Row(6, "9", "3_2", Type::UpGradeSecond, Child::MarketUpgrade, -1, 0, 1),
           Row(7, "9", "3_2", Type::UpGrade, Child::RestaurantUpgrade, -1, 0, 1), Row(8, "9", "3_2", Type::UpGradeSecond, Child::RestaurantUpgrade, -1, 0, 1)});
    missions().AddMissionCurrentValueByType(Type::complete, Child::Order, 1);
    machine().SetUnlocked(true);
    machine().GetCurrentIncomeLv();
    // Plain writes to the player's data, which report nothing to the missions. InitMission() has
    // to find these levels itself. They equal the ids of missions 5 to 8, which the last check
    // uses.
    player().GetMarketModel()->GetInfo().profitLv = {5};
    player().GetMarketModel()->GetInfo().CapacityLvList = {6};
    player().GetRestaurantModel()->GetBenchModel(1)->SetIncomeLv(7);
    player().GetRestaurantModel()->GetBenchModel(1)->SetSpeedLv(8);
    auto& infos = player().GetNowMissionInfos();
    infos.erase(infos.begin());  // as if the first mission had been added after the game was saved
    missions().InitMission();
    // The erased mission is back, and no other has been added twice.
    EXPECT_EQ(infos.size(), 8u);
    EXPECT_TRUE(missions().GetMissionById(2)->IsFinish());
    EXPECT_EQ(missions().GetMissionById(1)->CurrentValue(), machine().GetCurrentIncomeLv());
    EXPECT_EQ(missions().GetMissionById(3)->CurrentValue(), 1);
    EXPECT_EQ(missions().GetMissionById(4)->CurrentValue(), 0) << "the level of a machine that isn't built doesn't count";
    for (int id : {5, 6, 7, 8}) EXPECT_EQ(missions().GetMissionById(id)->CurrentValue(), id) << "the market and the restaurant have reached these levels";
}

TEST_F(MissionsTest, CountMergedJewelsAndTheirPaymentsSeparately) {
    Begin({Row(1, "9", "3_2", Type::complete, Child::GemCombine, -1), Row(2, "9", "3_2", Type::complete, Child::ClaimGemReward, -1)});
    // Six equal pieces, so that each pair of neighbours can merge.
    player().GetMergeGemsInfo().gemTypes.assign(6, GemType::GoldNugget);
    MergeGemSystem& board = MergeGemSystem::Inst();
    board.Initial();
    // Merges piece 0 with 1 and piece 2 with 3, which makes two merges. The single payment below
    // must count only for mission 2.
    for (int from : {0, 2}) {
        board.SetStartIndex(from);
        board.SetExitIndex(from + 1);
    }
    board.AddMoney(1);
    EXPECT_EQ(missions().GetMissionById(1)->CurrentValue(), 2);
    EXPECT_EQ(missions().GetMissionById(2)->CurrentValue(), 1);
}

// Machines and ships have two levels, and the player has several managers, market lines and benches.
TEST_F(MissionsTest, CountTheLevelThatTheyName) {
    constexpr int Any = -1;
    const struct {
        Type type;
        Child child;
        // The value is the expected progress. The levels differ from each other, so a mission that
        // reads the wrong one is noticed.
        int object, value;
    } cases[] = {{Type::UpGrade, Child::Machine, 4, 11}, {Type::UpGradeSecond, Child::Machine, 4, 12},
                 {Type::UpGrade, Child::Wharf, 2, 13}, {Type::UpGradeSecond, Child::Wharf, 2, 14}, {Type::UnLock, Child::Wharf, 2, 0},
                 {Type::UnLock, Child::Manager, Any, 2}, {Type::UpGrade, Child::Manager, Any, 6},
                 {Type::UpGrade, Child::MarketUpgrade, Any, 15}, {Type::complete, Child::MarketComplete, 1, 0},
                 {Type::UpGrade, Child::RestaurantUpgrade, Any, 16}};
    std::vector<MissionData> rows;
    // Ids start at 1 in the order of the cases. The target of 99 is out of reach, and group 1
    // means that missions must take in levels even before they appear.
    for (const auto& c : cases) rows.push_back(Row(int(rows.size()) + 1, "99", "3_2", c.type, c.child, c.object, 0, 1));
    Begin(rows);
    machine(4).SetUnlocked(true), machine(4).SetIncomeLv(11), machine(4).SetSpeedLv(12);
    // For a wharf, UpGrade refers to the amount level and UpGradeSecond to the ship level.
    player().GetWharfById(2)->SetCurrentShipAmountLv(13), player().GetWharfById(2)->SetCurrentShipLv(14);
    // Two managers with the levels 4 and 6: UnLock counts the managers, which gives 2, and UpGrade
    // takes the highest level, 6, not the sum.
    for (auto [id, level] : {std::pair(2, 4), {5, 6}}) {
        player().GetManagerById(id)->SetUsedCardNum(1);
        player().GetManagerById(id)->SetLv(level);
    }
    // The highest line counts, wherever it stands: 15, not the first, the last or the sum of 27.
    player().GetMarketModel()->GetInfo().profitLv = {9, 15, 3};
    for (auto [id, level] : {std::pair(1, 8), {2, 16}}) player().GetRestaurantModel()->GetBenchModel(id)->SetIncomeLv(level);
    // A market in this state isn't complete yet, so MarketComplete must stay at 0.
    player().GetMarketModel()->SetBuildProgress(BuildProgress::Build);
    missions().InitMission();
    for (int id = 0; const auto& c : cases)
        EXPECT_EQ(missions().GetMissionById(++id)->CurrentValue(), c.value) << EnumName(c.type) << ' ' << EnumName(c.child);
}

TEST_F(MissionsTest, ArentPaidAgainWhenTheTableReplacesThem) {
    std::vector<MissionData> rows;
    // The new ids stand between the old ones, so the order of the table isn't the order of the
    // ids.
    for (int id : {1, 28, 2, 29, 30, 3, 31}) rows.push_back(Row(id, "5", "3_2", Type::complete, Child::Order, -1));
    Begin(rows);
    // This game was saved with an older table. Since then, missions 28 and 30 were added, and 29 and 31 replaced missions 8 and 9.
    player().GetNowMissionInfos() = {{1, 5, true}, {2, 5, true}, {8, 5, true}, {3, 2, false}, {9, 2, false}};
    missions().InitMission();
    // Mission 29 is missing because mission 8, which it replaced, was already paid. Mission 31 is
    // shown because the reward of mission 9 was still open. Missions 1 and 2 stay paid.
    EXPECT_EQ(Shown(), (std::vector{3, 28, 30, 31}));
    EXPECT_EQ(missions().GetMissionById(3)->CurrentValue(), 2);
}

TEST_F(MissionsTest, AreListedWithFinishedOnesFirst) {
    auto main = [](MissionData row) { row.MainTask = 1; return row; };
    Begin({main(Row(1, "100", "3_2", Type::complete, Child::Order, 1)), Row(3, "100", "3_2", Type::complete, Child::Order, 3), main(Row(5, "100", "3_2", Type::complete, Child::Order, 5)),
           Row(6, "100", "3_2", Type::complete, Child::Order, 6), Row(7, "100", "3_2", Type::complete, Child::Order, 7)});
    // Each mission's object equals its id, so each call moves exactly one mission. With a target
    // of 100 the values are percentages.
    for (auto [id, value] : std::map<int, int>{{1, 90}, {3, 100}, {5, 100}, {6, 50}, {7, 80}}) missions().UpdateMissionCurrentValueByType(Type::complete, Child::Order, id, value);
    std::vector<MissionModel*> list = missions().GetTopTreeMissions();
    // A stable sort keeps missions that compare as equal in the order in which the manager lists
    // them.
    std::stable_sort(list.begin(), list.end(), &TaskPanel::MissionSort);
    std::vector<int> order;
    for (MissionModel* mission : list) order.push_back(mission->Id());
    // Finished missions come first, the main one (5) before the other (3). Then follow the
    // unfinished ones by progress, 80 before 50. The unfinished main mission 1 comes last in spite
    // of its 90.
    EXPECT_EQ(order, (std::vector{5, 3, 7, 6, 1}));
}
