// The tools for developers and testers, which must stay hidden until a secret code is entered.
#include <thread>

#include "../app/GameTest.h"
#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "debug/DebugPanel.h"
#include "debug/DebugPanelItemCom.h"
#include "debug/ErrorInfoPanel.h"
#include "debug/TestScripts.h"
#include "engine/assets/Template.h"
#include "engine/scene/Need.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widget.h"
#include "minigames/mergegems/MergeGemSystem.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "ui/dialogs/SettingsPanel.h"
#include "ui/management/MachinePanel.h"
#include "world/logistics/TestNewWorkerCom.h"

namespace {
constexpr const char* Code = "qrmtbzwakep";

// Steps shared by the tests. TapSettings opens the panel if the build allows it, Type enters a
// code in the panel's first row, and Tap clicks a row found by its title. Each of them then runs
// the engine for a moment, so that the result is there for the next check.
struct DebugToolsTest : GameTest {
    // Tests call this a second time to see what is left after the game starts again.
    void Arrive() {
        Start();
        RunUntil([] { return InHarbour(); }, 30);
        Engine::Run(1);
    }
    static void TapSettings() {
        for (int i = 0; i < 3; ++i) EvtDispatcher::Trigger(Events::GMPanelOpen);
        Engine::Run(0.1);
    }
    // The list is empty while the panel is closed.
    static std::vector<DebugPanelItemCom*> Rows() {
        auto* panel = Mgr::uiMgr()->Get<DebugPanel>();
        return panel ? panel->m_go()->GetAllInChildren<DebugPanelItemCom>() : std::vector<DebugPanelItemCom*>();
    }
    // Without a matching row, this notes a failure and returns null. Tap then clicks nothing, but
    // a caller that uses the result directly needs the row to exist.
    static DebugPanelItemCom* Row(std::string_view title) {
        for (DebugPanelItemCom* row : Rows())
            if (row->titleTxt->GetText() == title) return row;
        ADD_FAILURE() << "there is no row " << title;
        return nullptr;
    }
    static void Tap(std::string_view title) {
        if (DebugPanelItemCom* row = Row(title)) Pointers::Click(*row->btn->Object());
        Engine::Run(0.1);
    }
    static void Type(const char* code) {
        // The panel must be open here, or there is no first row.
        Rows()[0]->inputField->SetText(code);
        Pointers::Click(*Rows()[0]->btn->Object());
        Engine::Run(0.1);
    }
    void Open() {
        Arrive();
        TapSettings();
        Type(Code);
    }
};
}  // namespace

TEST_F(DebugToolsTest, BuildWithoutACodeHasNoDebugPanel) {
    Write("Settings/build", "debug.panelCode=\n");
    Arrive();
    // With an empty code, the taps open nothing in either world.
    for (GameType world : {GameType::Normal, GameType::LegoLand}) {
        AppStatic().GameType = world;
        TapSettings();
        EXPECT_FALSE(IsOpen("DebugPanel"));
    }
    DataStatic::playerRecord()->SetIsDebuggerUser(true);  // as in a saved game from another build
    // Saved so that the next start loads the flag, which alone must not switch on the debug mode
    // in this build.
    DataStatic::SaveAllData();
    Arrive();
    EXPECT_TRUE(DataStatic::playerRecord()->GetIsDebuggerUser());
    EXPECT_FALSE(DataStatic::isDebuggerModel());
}

TEST_F(DebugToolsTest, PanelShowsItsToolsOnlyAfterTheCode) {
    Arrive();
    TapSettings();
    // Wrong case, one letter short, one too many, and nothing: the code must match exactly.
    for (const char* code : {"QRMTBZWAKEP", "qrmtbzwake", "qrmtbzwakepp", ""}) {
        Type(code);
        ASSERT_EQ(Rows().size(), 1u) << code;
        EXPECT_EQ(Rows()[0]->titleTxt->GetText(), "*");
    }
    Type(Code);
    ASSERT_EQ(Rows().size(), 33u);
    const char* first[] = {"Add TaskExp", "Next Chapter", "AddGemBoxLevel", "Enter LegoLand", "Max ADDebugger"};
    for (size_t i = 0; i < std::size(first); ++i) EXPECT_EQ(Rows()[i]->titleTxt->GetText(), first[i]);
    EXPECT_EQ(Rows()[24]->titleTxt->GetText(), "Add SailingCoin");

    Arrive();
    TapSettings();
    EXPECT_EQ(Rows().size(), 33u) << "the code has to be entered only once";
    // This row takes the permission back, and the next start shows that the change was saved.
    Tap("Debug");
    EXPECT_EQ(Rows().size(), 1u);
    Arrive();
    TapSettings();
    EXPECT_EQ(Rows().size(), 1u);
}

TEST_F(DebugToolsTest, RowsChangeCoinsJewelsAndSwitches) {
    Open();
    Player().SetMoney(0, false);
    // Doubling nothing gives nothing; only the two taps on Add Money below bring in coins,
    // 1,000,000,000,000 together.
    Tap("Doubled Money");
    EXPECT_EQ(Player().GetMoney(), 0);
    for (int i = 0; i < 2; ++i) Tap("Add Money");
    EXPECT_EQ(Player().GetMoney(), BigInteger(1000000000000));
    for (bool isOn : {false, true}) {
        // The switch is first set to the opposite, so that one tap has to bring the expected value
        // in both rounds.
        DataStatic::playerRecord()->SetIsOpenTestUMP(!isOn);
        Tap("OpenTestUMP");
        EXPECT_EQ(DataStatic::playerRecord()->GetIsOpenTestUMP(), isOn);
        EXPECT_EQ(Row("OpenTestUMP")->btnTxt->GetText(), isOn ? "On" : "Off");
    }

    // A single jewel of type 14 is left, then saved, so that the merge system finds it after the
    // new start. The row adds a jewel one level below the highest, which is 13 here.
    auto& slots = Player().GetMergeGemsInfo().gemTypes;
    slots.assign(slots.size(), GemType::None);
    slots[0] = GemType(14);
    DataStatic::SaveAllData();
    Arrive();
    TapSettings();
    ASSERT_EQ(int(MergeGemSystem::Inst().MaxGemType()), 14);
    Tap("AddGemBoxLevel");
    const auto& gems = MergeGemSystem::Inst().GetGemList();
    EXPECT_EQ(std::count(gems.begin(), gems.end(), GemType(13)), 1);
}

TEST_F(DebugToolsTest, NextChapterStopsAtTheLastOne) {
    Open();
    int chapters = int(Player().GetAllChapter().size());
    for (int chapter = 1; chapter <= chapters; ++chapter) {
        Tap("Next Chapter");
        // With 7 chapters, taps 1 to 6 would lead to indexes 1 to 6, and the seventh would stay at
        // 6.
        EXPECT_EQ(Player().GetCurrentChapterUseIndex(), std::min(chapter, chapters - 1));
        // A change of chapter gets 12 seconds to finish; the last tap changes nothing, so one
        // second will do.
        Engine::Run(chapter < chapters ? 12 : 1);
        EXPECT_FALSE(DataStatic::isSceneChange());
        // The next tap needs the panel's rows again.
        TapSettings();
    }
}

// The call stack must show this function by name, so it must not be inlined.
[[gnu::noipa]] int FailsWhileSomebodyLooks(int times) {
    Log::Error("logged by a function with a name");
    return times + 1;
}

// Errors can come from any thread, and even from making a row for an error.
TEST_F(DebugToolsTest, ErrorPanelShowsTheLastErrors) {
    Open();
    Tap("Add Error Panel");
    Log::Warning("nothing bad");
    Engine::Run(0.1);
    auto* panel = Mgr::uiMgr()->Get<ErrorInfoPanel>();
    ASSERT_TRUE(panel);
    // The panel exists but stays hidden, since a warning isn't an error.
    EXPECT_FALSE(panel->m_go()->ActiveSelf());
    auto lines = [&] {
        std::vector<std::string> found;
        for (Text* row : Need<GameObject>(panel->m_go(), "Root/InfoContainer/InfoView/Layout")->GetAllInChildren<Text>()) found.push_back(row->GetText());
        return found;
    };
    Tap("Add ForceCrash");
    Engine::Run(0.1);
    ASSERT_EQ(lines().size(), 1u);
    EXPECT_NE(lines()[0].find("TTTTTTTTTTTT exception please ignore"), std::string::npos);

    FailsWhileSomebodyLooks(1);
    Engine::Run(0.1);
    // The newest error is in the first row, with the call stack below its message.
    EXPECT_NE(lines()[0].find("a name</size>\nFailsWhileSomebodyLooks(int)\n"), std::string::npos) << lines()[0];

    for (int i = 0; i < 2; ++i) {  // the panel opens again for an error that it has shown before
        Pointers::Click(*panel->m_go()->Find("Root/Btns/CloseBtn"));
        Log::Error("once more");
        // Log::Error doesn't show the panel itself; that happens once the engine runs.
        EXPECT_FALSE(panel->m_go()->ActiveSelf());
        Engine::Run(0.1);
        EXPECT_TRUE(panel->m_go()->ActiveSelf()) << i;
    }

    // The thread is joined before the next loop, so the order is certain: 60 errors, the last of
    // them "from here 39". The panel keeps no more than MaxLogs rows.
    std::thread([] {
        for (int i = 0; i < 20; ++i) Log::Error("from elsewhere {}", i);
    }).join();
    for (int i = 0; i < 40; ++i) Log::Error("from here {}", i);
    Engine::Run(0.1);
    EXPECT_EQ(lines().size(), ErrorInfoPanel::MaxLogs);
    EXPECT_NE(lines()[0].find("from here 39"), std::string::npos);
    // Closing differs from the close button above: after it, a new error must not bring the panel
    // back.
    Mgr::uiMgr()->Close<ErrorInfoPanel>();
    Engine::Run(1);
    Log::Error("an error while the panel is closed");
    Engine::Run(0.1);
    EXPECT_FALSE(IsOpen("ErrorInfoPanel"));
}

TEST_F(DebugToolsTest, TenthTapOpensTheCheatPanel) {
    Arrive();
    Player().GetMachineById(1)->SetUnlocked(true);
    auto open = [] {
        MachinePanel* panel = MachinePanel::OpenPanel(Player().GetMachineById(1)->GetCameraTargetFinder());
        Engine::Run(0.5);
        return panel->m_go()->Find("Root/NameTxt/cheatBtn");
    };
    EXPECT_FALSE(open()) << "only in debug mode";
    // The button is looked for in a newly opened panel, so the old one has to be gone before the
    // mode changes.
    Mgr::uiMgr()->Close<MachinePanel>();
    Engine::Run(1);
    DataStatic::isDebuggerModel() = true;
    GameObject* hidden = open();
    ASSERT_TRUE(hidden);
    for (int tap = 1; tap <= 10; ++tap) {
        Pointers::Click(*hidden);
        EXPECT_EQ(IsOpen("CheatPanel"), tap == 10) << tap;
    }
}

TEST_F(DebugToolsTest, KeysStepThroughCharactersAndPoses) {
    Arrive();
    for (GameObject* root : Templates::BuildScene("Trials")) root->SetActive(true);
    Engine::Run(0.1);
    auto* figures = Scenes::FindFirst<TestNewWorkerCom>();
    ASSERT_TRUE(figures);
    auto tool = [&](const char* name) {
        // Each character is a child with its own arm, so only the current one is searched.
        GameObject* arm = figures->Object()->Child(figures->Skin())->Find("ArmR");
        return arm && arm->Find(name) != nullptr;
    };
    // Each case goes on from where the last one ended. The keys a and d step through the poses, z
    // and c through the characters, without starting over at the end: a leaves pose 0 as it is,
    // and cccc stops at character 2. The key r resets the pose but not the character.
    struct {
        const char* keys;
        int pose, skin;
    } const cases[] = {{"a", 0, 0}, {"ddda", 2, 0}, {"cccc", 2, 2}, {"r", 0, 2}, {"zzzz", 0, 0}};
    for (const auto& c : cases) {
        Input::PushText(c.keys);
        Engine::Run(0.1);
        EXPECT_EQ(figures->Pose(), c.pose) << c.keys;
        EXPECT_EQ(figures->Skin(), c.skin) << c.keys;
    }
    Input::PushText("dddd");
    Engine::Run(0.1);
    EXPECT_TRUE(tool("prop_knife")) << "the fifth pose cuts salmon with a knife";
    // Two steps on from the fifth pose; the knife has to disappear when its pose ends.
    Input::PushText("dd");
    Engine::Run(0.1);
    EXPECT_TRUE(tool("prop_torch"));
    EXPECT_FALSE(tool("prop_knife"));
    Input::PushText("cz");
    Engine::Run(0.1);
    EXPECT_TRUE(tool("prop_torch")) << "the previous character holds the pose's tool again";
    Input::PushText("r");
    Engine::Run(0.1);
    EXPECT_FALSE(tool("prop_torch"));
}

TEST_F(DebugToolsTest, LayoutChangesAreLogged) {
    Arrive();
    // Built before the page, so that it is already there for the page's first layout.
    Templates::Parse("<Object has='NewBehavIoUrScript'/>", "Probe.xml")->Build();
    GameObject* page = Templates::Parse("<Canvas name='Page'><Row name='Line'><Image name='Stone'/></Row></Canvas>", "Page.xml")->Build();
    Engine::Run(0.1);
    auto told = [] { return Log::Find("Line引起Page网格重建").size(); };
    size_t before = told();
    EXPECT_GT(before, 0u);
    Engine::Run(0.1);
    EXPECT_EQ(told(), before) << "without a change, nothing is logged";
    // A new gap forces another layout of the row, which must be logged again.
    page->Find("Line")->Get<LayoutGroup>()->SetGap(9);
    Engine::Run(0.1);
    EXPECT_GT(told(), before);
    EXPECT_FALSE(NewBehavIoUrScript::ObjectValidForUpdate({}));
}

// In Arabic, the two widgets prepare the same text in different ways.
TEST_F(DebugToolsTest, BothTextWidgetsShowArabic) {
    // Set before the start, so that the game comes up in Arabic.
    settings.language = "ar";
    Arrive();
    for (GameObject* root : Templates::BuildScene("Trials")) root->SetActive(true);
    Engine::Run(0.1);
    GameObject* card = Scenes::Find("Texts")->Find("Card");
    EXPECT_NE(card->Find("Shaped")->Get<Text>()->GetText(), card->Find("LaidOut")->Get<Text>()->GetText());
    // Digits keep their order from left to right inside Arabic text; turned round, they would be
    // 321.
    EXPECT_NE(card->Find("LaidOut")->Get<Text>()->GetText().find("123"), std::string::npos);
    EXPECT_TRUE(Log::Find("Fail to swap tags").empty()) << "the text's colour tags are valid";
}
