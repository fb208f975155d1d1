// Managers: skills, prices of their levels, reports of changes, order in lists, and automatic belts.
#include "TestPlayer.h"
#include "Witness.h"

using Lines = std::vector<std::string>;

TEST_F(PlayerTest, ASkillsValueDependsOnItsLevel) {
    auto tables = Tables();
    std::vector<float> values[] = {{0.5f}, {-1}, {1, 1.1f, 1.2f}};
    for (auto& list : values) {
        SkillData& skill = tables->m_SkillData.emplace_back();
        skill.Id = int(tables->m_SkillData.size());
        skill.BaseParam = 3;
        skill.Params = list;
        skill.Desc = "x{0}";
    }
    Start(tables);
    struct {
        int skill, level;
        const char* text;
    } cases[] = {{3, 0, "x3"}, {3, 4, "x2"}, {4, 4, "x3"}, {5, 0, "x3"}, {5, 1, "x1.1"}, {5, 2, "x1.2"}, {5, 7, "x1.2"}};
    for (auto& c : cases) EXPECT_EQ(SkillModel(c.skill, 1, 0, 10).GetDesc(c.level), c.text) << c.skill << " at " << c.level;
}

TEST_F(PlayerTest, HiringAManagerIsReportedOnce) {
    Start();
    ManagerModel& manager = *player().GetManagerById(1);
    Witness witness;
    for (auto [event, name] : {std::pair(Events::OnUnlockManager, "hired"), {Events::OnRefreshMgrCard, "card"}, {Events::OnManagerLvChange, "level"}})
        witness.Listen(event, name, 0);
    manager.SetUsedCardNum(1);
    manager.SetUsedCardNum(3);
    EXPECT_EQ(witness.Heard(), (Lines{"hired", "card", "sailing manager 1"}));
    EXPECT_FALSE(manager.IsSkillUnlock(SkillType::Outputplus));
    manager.SetLv(1);
    manager.SetLv(1);
    EXPECT_EQ(witness.Heard(), (Lines{"level", "sound Evolve"}));
    EXPECT_TRUE(manager.IsSkillUnlock(SkillType::Outputplus));
    EXPECT_FALSE(manager.IsSkillUnlock(SkillType::Crit));
}

TEST_F(PlayerTest, EachManagerHasOneWorldAndOneCurrency) {
    Start();
    struct {
        eManagerType type;
        GameType world;
        eRes price;
    } cases[] = {{eManagerType::Machiem, GameType::Normal, eRes::Star},         {eManagerType::RestaurantCarry, GameType::Normal, eRes::Star},
                 {eManagerType::Town, GameType::Town, eRes::Star},              {eManagerType::Aquarium, GameType::Aquarium, eRes::AquariumCrystal},
                 {eManagerType::ChristmasOrderCd, GameType::Christmas, eRes::Star}, {eManagerType::LegoLand, GameType::LegoLand, eRes::LegoLandBattery},
                 {eManagerType::NetFishLines, GameType::NetFish, eRes::Star}};
    for (auto& c : cases) {
        SCOPED_TRACE(EnumName(c.type));
        ManagerModel& manager = *player().GetManagerAt(c.type, 0);
        EXPECT_EQ(manager.IsNormalManager(false, false), c.world == GameType::Normal);
        for (int world = 0; world <= int(GameType::NetFish); ++world)
            EXPECT_EQ(manager.IsGameTypeManager(GameType(world)), GameType(world) == c.world && c.world != GameType::Normal) << world;
        EXPECT_EQ(manager.GetUpgradeCost(2).GetRes(c.price), BigInteger(9));
        EXPECT_EQ(manager.GetUpgradeCost(2).GetResDic().size(), 1u);
        EXPECT_EQ(manager.GetMachineType(), c.type == eManagerType::Machiem ? eMachineType(1) : eMachineType::None);
    }
    EXPECT_TRUE(player().GetManagerAt(eManagerType::SailingCaptain, 0)->IsNormalManager(true, false));
    EXPECT_FALSE(player().GetManagerAt(eManagerType::Click, 0)->IsNormalManager(true, false));
    EXPECT_EQ(ManagerModel::GetStarStr(3) + ManagerModel::GetStarStr(4) + ManagerModel::GetStarStr(-1), "red");
}

TEST_F(PlayerTest, ManagersWithEnoughCardsComeFirst) {
    Start();
    auto list = std::make_shared<std::vector<ManagerModel*>>();
    for (int id : {4, 3, 2, 1}) list->push_back(player().GetManagerById(id));
    player().GetManagerById(4)->SetUnusedCardNum(1);  // enough for the first level
    player().GetManagerById(3)->SetUsedCardNum(1);
    ManagerMusterModel group(list);
    std::vector<int> ids;
    for (ManagerModel* manager : group.Managers()) ids.push_back(manager->GetId());
    EXPECT_EQ(ids, (std::vector<int>{4, 3, 1, 2}));
    EXPECT_EQ(list->front()->GetId(), 4);  // the shared list is sorted, too
}

TEST_F(PlayerTest, AHiredManagerRunsTheBeltAutomatically) {
    auto tables = Tables();
    std::ranges::reverse(tables->m_ManagerData);
    Start(tables);
    for (ManagerModel* seller : player().GetManagersByType(eManagerType::Selling)) seller->SetUsedCardNum(seller->GetPositionId() == 1);
    for (int id : {1, 2}) EXPECT_EQ(player().GetSellConveyorIsAuto(player().GetWharfById(id)->GetWharfIndex()), id == 1) << id;
    EXPECT_FALSE(player().GetSellConveyorIsAuto(WharfIndex(7)));  // wharves without a manager use the last manager, who isn't hired
}
