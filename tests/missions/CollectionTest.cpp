#include "data/records/CollectionInfo.h"
#include "missions/collection/CollectionModel.h"

#include "../app/GameTest.h"
#include "../models/TestPlayer.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "missions/collection/RecipeDetailsPanel.h"
#include "missions/collection/RecipePanel.h"
#include "models/interfaces/IWorlds.h"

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
    player().GetAllCollection()[0].reachIndex = 3;  // the third product was made in an earlier chapter
    EXPECT_TRUE(third.Collect());
}

// A record begins with three marks for each seafood.
TEST_F(CollectionTest, AddsAMarkForTheFourthProduct) {
    Raise(300);
    CollectionModel feast(SeafoodType::Salmon, 4);
    ASSERT_EQ(player().GetAllCollection()[0].Collect.size(), 3u);
    EXPECT_FALSE(feast.IsGetReward());
    EXPECT_TRUE(feast.Collect());
    EXPECT_TRUE(feast.IsGetReward());
    EXPECT_EQ(player().GetAllCollection()[0].Collect.size(), 4u);
}

TEST_F(CollectionTest, ListsTheSeafoodsOfTheChapter) {
    Start(ShippedTables());
    EXPECT_EQ(CollectionModel::Pages().size(), 2u);
    player().ChangeChapter();
    EXPECT_EQ(CollectionModel::Pages().size(), 3u);
}

TEST_F(CollectionTest, SaysHowToUnlockAProduct) {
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

// ---------------------------------------------------------------- other worlds
struct WorldCollectionTest : GameTest {
    void SetUp() override {
        Start();
        RunUntil(InHarbour, 20);
    }
};

TEST_F(WorldCollectionTest, ShowsThePagesOfTheCurrentWorld) {
    auto nodes = [] {
        int count = 0;
        auto* book = Mgr::uiMgr()->Add<RecipePanel>();
        for (Button* button : book->m_go()->GetAllInChildren<Button>(false)) count += button->Object()->Name() == "DetailsBtn";
        Mgr::uiMgr()->Close<RecipePanel>();
        Engine::Run(1);
        return count;
    };
    EXPECT_EQ(nodes(), 2 * 4);
    AppStatic().GameType = GameType::Christmas;
    EXPECT_EQ(nodes(), 3 * 3);
    AppStatic().GameType = GameType::Normal;
}

TEST_F(WorldCollectionTest, OpensAtTheFirstNewProduct) {
    PlayerModel& player = *DataStatic::player();
    while (CollectionModel::Pages().size() < 6) player.ChangeChapter();
    for (SeafoodType seafood : CollectionModel::Pages()) {
        player.GetMachinesByType(eMachineType(int(seafood) + 1)).front()->SetUnlocked(true);
        if (seafood != CollectionModel::Pages().back()) CollectionModel(seafood, 1).Collect();
    }
    GameObject* book = Mgr::uiMgr()->Add<RecipePanel>()->m_go();
    Engine::Run(0.5);
    std::vector<GameObject*> waiting;
    for (Button* button : book->GetAllInChildren<Button>())
        if (button->Name() == "CollectBtn" && button->Interactable()) waiting.push_back(button->Object());
    ASSERT_EQ(waiting.size(), 1u);
    EXPECT_TRUE(book->GetInChildren<ScrollView>()->Object()->Rect()->ContainsWorld(waiting[0]->Position()));
}

TEST_F(WorldCollectionTest, LeadsFromAMissingAnimalToTheDiceBoard) {
    struct : IWorlds {
        bool isOpen = false;
        void OpenDiceBoard() override { isOpen = true; }
    } worlds;
    SetService<IWorlds>(&worlds);
    RecipeDetailsPanel::AddRecipeDetailPanel(AquariumBiologicalTypes::Seal, true);
    GameObject* button = Need<GameObject>(Mgr::uiMgr()->Get<RecipeDetailsPanel>()->m_go(), "Bg/AquariumBtn");
    EXPECT_FALSE(button->ActiveSelf());
    RecipeDetailsPanel::AddRecipeDetailPanel(AquariumBiologicalTypes::Seal, false);
    Pointers::Click(*button);
    EXPECT_TRUE(worlds.isOpen);
    EXPECT_FALSE(IsOpen("RecipeDetailsPanel"));
}

TEST_F(WorldCollectionTest, ShowsUncaughtFishInGrey) {
    struct {
        const char* fish;
        bool isCaught;
        const char* picture;
    } const cases[] = {{"PandaCorydoras", false, "PeacockGrouper_dis"}, {"GoldenFish", false, "CommonFish_dis"}, {"Lanternfish", false, "Lanternfish_dis"}, {"Dolphin", true, "Dolphin"}};
    for (const auto& c : cases) {
        RecipeDetailsPanel::AddRecipeDetailPanel(c.fish, c.isCaught);
        GameObject* panel = Mgr::uiMgr()->Get<RecipeDetailsPanel>()->m_go();
        EXPECT_EQ(Need<Image>(panel, "Bg/Picture/RecipeIcon")->SpriteName(), std::string("NetFishAtlas/") + c.picture);
        EXPECT_EQ(Need<GameObject>(panel, "Bg/Bg2/LockItem")->ActiveSelf(), !c.isCaught);
    }
}
