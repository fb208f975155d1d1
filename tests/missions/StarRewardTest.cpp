#include "../app/GameTest.h"
#include "../models/TestPlayer.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "missions/TaskRewardPanel.h"
#include "models/ManagerModel.h"
#include "shop/chests/ChestContents.h"
#include "shop/chests/ChestOpenPanel.h"

class StarRewardTest : public GameTest {
protected:
    void Play() {
        Start();
        RunUntil(InHarbour, 20);
    }
    void Show() { TaskRewardPanel::OpenPanel({PropInfo::GetNew("6_1"), PropInfo::GetNew("3_150"), PropInfo::GetNew("18_3_12")}, 1); }
};

TEST_F(StarRewardTest, ChestsWaitForTheClaim) {
    Play();
    PlayerModel& player = *DataStatic::player();
    int gems = player.GetGem();
    player.SetStar(0);
    Show();
    EXPECT_EQ(player.GetGem() - gems, 150);
    ManagerModel& manager = *player.GetManagerById(12);
    EXPECT_EQ(manager.GetLv(), 1);
    EXPECT_EQ(manager.GetUnusedCardNum(), 2);
    EXPECT_FALSE(IsOpen("ChestOpenPanel"));
    EXPECT_FALSE(Mgr::uiMgr()->Get<TaskRewardPanel>()->canBack);
    Pointers::Click(*Need<GameObject>(Mgr::uiMgr()->Get<TaskRewardPanel>()->m_go(), "Center/Btn/ClaimBtn"));
    EXPECT_TRUE(IsOpen("ChestOpenPanel"));
    EXPECT_GT(player.GetStar(), 0);
}

// The lesson that follows the first star shows how a manager is raised.
TEST_F(StarRewardTest, TheShopsFirstChestLeavesAManagerToRaise) {
    Play();
    PlayerModel& player = *DataStatic::player();
    TaskRewardPanel::OpenPanel(player.GetCurrentNormalChapter()->GetCurStarRewards(), 1);
    player.SetStar(0);
    ChestReward::Draw(ChestType::ShopPanel_GUIDE).Grant();
    const ManagerModel& first = *player.GetManagerById(0);
    EXPECT_TRUE(first.IsCardEnough() && player.HasEnoughRes(first.GetCurrentUpgradeCost()));
}

// The game ends while the chest is still closed.
TEST_F(StarRewardTest, AChestSurvivesAPowerCut) {
    Play();
    Show();
    DataStatic::SaveAllData();
    Engine::Run(0.5);
    Play();
    EXPECT_TRUE(IsOpen("ChestOpenPanel"));
    int gems = DataStatic::player()->GetGem();
    EXPECT_EQ(gems, 170);
    Engine::Run(5);
    Play();
    EXPECT_FALSE(IsOpen("ChestOpenPanel"));
}

// One tap for each manager, the rarest first, one for the coins, one for the stars, and one to leave.
TEST_F(StarRewardTest, AChestShowsOneThingAtATap) {
    Play();
    DataStatic::player()->GetMachineById(1)->SetUnlocked(true);  // minutes of income are part of it
    ChestOpenPanel::OpenChest(ChestType::ShopPanel_LEGENDARYCHEST);
    auto* panel = Mgr::uiMgr()->Get<ChestOpenPanel>();
    Ref<GameObject> root = panel->m_go();
    std::vector<int> rarities;
    int amounts = 0;
    for (int tap = 0; tap < 20; ++tap) {
        Pointers::Click(*Need<GameObject>(root.Get(), "root/TouchArea"));
        Engine::Run(0.6);
        if (!IsOpen("ChestOpenPanel")) break;
        if (Need<GameObject>(root.Get(), "root/Reward/RewardNode/PropIcon")->ActiveSelf()) {
            ++amounts;
            continue;
        }
        EXPECT_EQ(amounts, 0) << "cards come first";
        std::string name = Need<Text>(root.Get(), "root/Reward/RewardTitle")->GetText();
        for (ManagerModel* manager : DataStatic::player()->GetAllManager())
            if (manager->GetName() == name) rarities.push_back(int(manager->GetStar()));
    }
    EXPECT_FALSE(IsOpen("ChestOpenPanel"));
    EXPECT_EQ(amounts, 2);
    EXPECT_FALSE(rarities.empty());
    EXPECT_TRUE(std::is_sorted(rarities.rbegin(), rarities.rend()));
}

// ---------------------------------------------------------------- what is in them
struct ChestTest : PlayerTest {};

TEST_F(ChestTest, HoldStarsByTheChapterAndMinutesOfIncome) {
    auto tables = Tables();
    MachineData& row = tables->m_MachineData[0];
    row.Income = "8225", row.NeedTime = 60, row.NeedTimeValue = 0;
    Teach(*tables, eManagerType::SailingTerminator, SkillType::SailingTerminatorPlus, 1, {1});
    Start(tables);
    machine().SetUnlocked(true);
    ASSERT_EQ(player().GetAllMachineIncomePerMin(), 12345);
    int side = player().GetCurrentChapterUseIndex() + 1;
    for (auto [type, stars, money] : {std::tuple(ChestType::ShopPanel_RARECHEST, 4, 7407), {ChestType::ShopPanel_LEGENDARYCHEST, 18, 24690}}) {
        ChestReward chest = ChestReward::Draw(type);
        EXPECT_EQ(chest.Star, stars * side * side);
        EXPECT_EQ(chest.Money, money);
        int before = player().GetStar();
        chest.Grant();
        EXPECT_EQ(player().GetStar() - before, chest.Star);
    }
}
