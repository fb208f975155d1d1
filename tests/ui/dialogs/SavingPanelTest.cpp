#include "ui/dialogs/SavingPanel.h"

#include "../../app/GameTest.h"
#include "engine/storage/SimulatedDisk.h"
#include "engine/ui/Widget.h"
#include "models/interfaces/ITutorials.h"

namespace {
struct SavingPanelTest : GameTest {
    void StartInHarbour() {
        Start();
        RunUntil([] { return InHarbour(); }, 60);
    }
    // Returns the text of SavingPanel and closes it. Empty if it isn't open.
    static std::string Told() {
        Engine::Run(2);
        SavingPanel* panel = Mgr::uiMgr()->Get<SavingPanel>();
        if (!panel) return {};
        std::string text = panel->m_go()->Find("Root/ContentTxt")->Get<Text>()->GetText();
        GameObject* button = panel->m_go()->Find("Root/ContinueBtn");
        EXPECT_EQ(Pointers::HitsAt(Vector2(button->Position())).front(), button) << "a tutorial doesn't cover the message";
        Pointers::Click(*button);
        Engine::Run(1);
        return text;
    }
};
}  // namespace

TEST_F(SavingPanelTest, ReportsAFullDiskOnceAndItsEnd) {
    SimulatedDisk disk;
    settings.store = KeyValueStore::Open("", disk.Name());
    StartInHarbour();
    EXPECT_EQ(Told(), "");
    settings.store->Set("much", std::string(5 << 20, 'x'));
    disk.SetCapacity(disk.Used());
    EXPECT_FALSE(settings.store->Flush());
    EXPECT_TRUE(Told().starts_with("The disk is full"));
    EXPECT_FALSE(settings.store->Flush());
    EXPECT_EQ(Told(), "");
    EXPECT_FALSE(IsOpen("TipPanel"));
    disk.SetCapacity(1 << 30);
    EXPECT_TRUE(settings.store->Flush());
    EXPECT_EQ(Told(), "");
    EXPECT_TRUE(IsOpen("TipPanel"));
    game.reset();
    settings.store.reset();
}

TEST_F(SavingPanelTest, SaysWhereADamagedGameIs) {
    for (const char* file : {"records.db", "records-copy.db"}) Write(file, "no records at all");
    settings.store = KeyValueStore::Open(folder.path);
    StartInHarbour();
    EXPECT_NE(Told().find(folder.path), std::string::npos);
    settings.store->Flush();
    settings.store->Restart();
    StartInHarbour();
    EXPECT_EQ(Told(), "") << "the next start doesn't report the damage again";
}

// If both files can't be read, the first tutorial begins again.
TEST_F(SavingPanelTest, ReportsAnUnreadableGameDuringTheTutorial) {
    SimulatedDisk disk;
    KeyValueStore::Open("", disk.Name())->Set("PlayerInfo", "{}");
    for (const char* file : {"/records.db", "/records-copy.db"}) disk.SetReadable(file, false);
    settings.store = KeyValueStore::Open("", disk.Name());
    settings.hasTutorials = true;
    Start();
    RunUntil([] { return Service<ITutorials>().IsPanelOpen(); }, 60);
    RunUntil([] { return IsOpen("SavingPanel"); }, 5);
    EXPECT_TRUE(Service<ITutorials>().IsPanelOpen());
    EXPECT_TRUE(Told().starts_with("Your game can’t be saved")) << "the player doesn't repeat the tutorial in vain";
    EXPECT_EQ(Told(), "") << "the message appears once";
    game.reset();
    settings.store.reset();
}
