#include "tutorial/TutorialModel.h"

#include "../app/GameTest.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/IAnalytics.h"
#include "services/cloud/TidemillGameSaveData.h"
#include "tutorial/TutorialPanel.h"

namespace {
struct TutorialModelTest : GameTest {
    TutorialModelTest() { settings.hasTutorials = true; }
    void Arrive() {
        Start();
        RunUntil([] { return InHarbour(); }, 30);
    }
    static bool IsNew() { return !TutorialModel::Inst().HasFinishNewerTutorial(); }
    // Plays a game and saves it without a record of tutorials, or with this one.
    void PlayWithoutRecord(std::optional<std::string> record) {
        Arrive();
        Player().GetMachineById(1)->SetUnlocked(true);
        Player().SetGem(77);
        game->Quit();
        game.reset();
        settings.store->Remove("TutorialInfo");
        if (record) settings.store->Set("TutorialInfo", *record);
        settings.store->Commit();
    }
};

struct Counted : IAnalytics {
    std::vector<std::string> events;
    void EventOfDay(const std::string& name) override { events.push_back(name); }
};
}  // namespace

TEST_F(TutorialModelTest, PlayedGameWithoutARecordSkipsTheFirstTutorial) {
    for (const auto& record : {std::optional<std::string>(), std::optional<std::string>("{broken")}) {
        settings.store = KeyValueStore::InMemory();
        PlayWithoutRecord(record);
        Arrive();
        EXPECT_FALSE(IsNew());
        EXPECT_TRUE(TutorialModel::Inst().HasFinishConveyorTutorial());
        EXPECT_FALSE(TutorialModel::Inst().HasFinishShopTutorial());
        EXPECT_EQ(Player().GetGem(), 77);
        EXPECT_TRUE(Player().GetMachineById(1)->IsUnlocked());
    }
}

// A player who quits during the first tutorial starts it again in a new harbour, but never after its end.
TEST_F(TutorialModelTest, TheFirstTutorialRestartsUntilItIsFinished) {
    Arrive();
    EXPECT_TRUE(IsNew());
    EXPECT_TRUE(TutorialPanel::Current());
    Player().GetMachineById(1)->SetUnlocked(true);
    DataStatic::SaveAllData();
    Arrive();
    ASSERT_TRUE(TutorialPanel::Current());
    EXPECT_EQ(TutorialPanel::Current()->Index(), 0u);
    EXPECT_FALSE(Player().GetMachineById(1)->IsUnlocked());

    TutorialModel::Inst().SetFinishNewerTutorial(true);
    Player().GetMachineById(1)->SetUnlocked(true);
    DataStatic::SaveAllData();
    Arrive();
    EXPECT_FALSE(TutorialPanel::Current() && TutorialPanel::Current()->Script()->type == TutorialType::NewPlayer);
    EXPECT_TRUE(Player().GetMachineById(1)->IsUnlocked());
}

TEST_F(TutorialModelTest, AnOldCloudSaveSkipsTheFirstTutorial) {
    Arrive();
    TutorialModel::Inst().SetFinishNewerTutorial(true);
    Player().SetGem(88);
    std::string save = *TidemillGameSaveData::Save();
    size_t begin = save.find("\"tutorialInfo\""), end = save.find('}', begin);
    ASSERT_NE(begin, std::string::npos);
    save.erase(begin, end + 2 - begin);

    settings.store = KeyValueStore::InMemory();
    Arrive();
    ASSERT_TRUE(IsNew());
    ASSERT_TRUE(TidemillGameSaveData::Load({save, 1}));
    EXPECT_FALSE(IsNew());
    EXPECT_EQ(Player().GetGem(), 88);
}

TEST_F(TutorialModelTest, FinishedShopTutorialIsReportedOnce) {
    Arrive();
    Counted counted;
    SetService<IAnalytics>(&counted);
    for (int i = 0; i < 2; ++i) TutorialModel::Inst().SetFinishShopTutorial(true);
    TutorialModel::Inst().FinishConveyorTutorial();
    EXPECT_EQ(counted.events, std::vector<std::string>{"STEP_Tutorial_Shop_Finish"});
}
