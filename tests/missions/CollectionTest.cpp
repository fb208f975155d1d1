#include "missions/collection/CollectionModel.h"

#include "../models/TestPlayer.h"

class CollectionTest : public PlayerTest {
protected:
    void Raise(int level) {
        auto tables = ShippedTables();
        tables->m_MachineData[0].MaxProductLv = 4;
        Start(tables);
        player().GetMachineById(1)->SetUnlocked(true);
        player().GetMachineById(1)->SetIncomeLv(level);
    }
};

TEST_F(CollectionTest, PaysANewProductOnce) {
    Raise(100);
    int gems = player().GetGem();
    CollectionModel second(SeafoodType::Salmon, 2), third(SeafoodType::Salmon, 3);
    EXPECT_TRUE(second.Collect());
    EXPECT_FALSE(second.Collect());
    EXPECT_FALSE(third.Collect());
    EXPECT_EQ(player().GetGem() - gems, second.GetGem());
    EXPECT_EQ(second.Picture(), "SeafoodIcon/seafood_box_0_2");
    EXPECT_EQ(third.Picture(), "SeafoodIcon/seafood_box_0_3_dis");
}

// Records of older games have three marks.
TEST_F(CollectionTest, TheFourthProductHasAPlaceInAnOldRecord) {
    Raise(300);
    CollectionModel feast(SeafoodType::Salmon, 4);
    ASSERT_EQ(player().GetAllCollection()[0].Collect.size(), 3u);
    EXPECT_FALSE(feast.IsGetReward());
    EXPECT_TRUE(feast.Collect());
    EXPECT_TRUE(feast.IsGetReward());
    EXPECT_EQ(player().GetAllCollection()[0].Collect.size(), 4u);
}

TEST_F(CollectionTest, ListsWhatTheHarbourCanMake) {
    Start(ShippedTables());
    EXPECT_EQ(CollectionModel::Pages().size(), 2u);
    player().ChangeChapter();
    EXPECT_EQ(CollectionModel::Pages().size(), 3u);
}

TEST_F(CollectionTest, TellsWhatIsMissing) {
    Start(ShippedTables());
    struct {
        int chapter;
        SeafoodType seafood;
        int level;
        const char* text;
    } const cases[] = {
        {0, SeafoodType::Salmon, 1, "CollectionPanel_NeedUnlock"},       {0, SeafoodType::Salmon, 2, "CollectionPanel_UnlockConditions"},
        {3, SeafoodType::Salmon, 4, "CollectionPanel_ComesIn"},          {3, SeafoodType::KingCrab, 4, "CollectionPanel_UnlockConditions"},
        {4, SeafoodType::Salmon, 4, "CollectionPanel_UnlockConditions"}, {4, SeafoodType::Tuna, 4, "CollectionPanel_ComesIn"},
        {5, SeafoodType::Tuna, 4, "CollectionPanel_UnlockConditions"},
    };
    for (const auto& c : cases) {
        while (player().GetCurrentChapterUseIndex() < c.chapter) player().ChangeChapter();
        EXPECT_EQ(CollectionModel(c.seafood, c.level).GetUnlockDesc(), c.text) << c.chapter << " " << int(c.seafood);
    }
}
