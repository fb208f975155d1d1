/*
 * Checks how GameSceneManager loads scenes and changes between worlds. The fixture writes small
 * scene files to a temporary folder and replaces the world rules, so each world names its scene
 * and appends a word to worldsSaid when entered. Tests start a change, run the engine past the
 * minimum time of about 2 s and read that string, where the world's word comes before that of the
 * caller's callback. Failed loads lead to the harbour or to a FailurePanel.
 */
#include <filesystem>

#include "framework/scenes/GameSceneManager.h"

#include "../../engine/storage/TemporaryFolder.h"
#include "../ui/PanelFixture.h"
#include "core/TimeScaleStatic.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widget.h"
#include "framework/ui/FailurePanel.h"

using namespace CFramework;

namespace {
struct OpenDialog : UIObject {};
struct Curtain : UIObject {
    // System panels stay open during a change of world, whereas OpenDialog is closed.
    void Init() override { isSystemUI = true; }
};
std::string worldsSaid;
}  // namespace

struct SceneManagerTest : PanelFixture {
    TemporaryFolder folder;
    GameSceneManager scenes{nullptr};

    SceneManagerTest() {
        Assets::SetFolders("", folder.path);
        std::filesystem::create_directories(folder.path + "/Scene");
        for (const char* name : {"Harbour", "ChapterTown2", "ChapterNetFish"}) AddScene(name);
        Mgr::Managers().sceneMgr = &scenes;
        worldsSaid.clear();
        // Scene names are functions, evaluated when a change needs them, so TownId can be set
        // afterwards. The scene of Christmas has no file, and Aquarium has no entry; both gaps
        // serve the test of missing worlds.
        WorldRules::Get().worlds = {
            {GameType::Normal, [] { return std::string("Harbour"); }, [] { worldsSaid += "harbour "; }, {}},
            {GameType::Town, [] { return fmt::format("ChapterTown{}", AppStatic().TownId); }, [] { worldsSaid += "town "; }, {}},
            {GameType::NetFish, [] { return std::string("ChapterNetFish"); }, [] { worldsSaid += "fish "; }, {}},
            {GameType::Christmas, [] { return std::string("Missing"); }, [] { worldsSaid += "christmas "; }, {}},
        };
        AppStatic().TownId = 2;
        assets.texts["FailurePanel"] = "<Object stretch='0 0 0 0' has='FailurePanelCom'><Object name='Root'><Text name='Reason'/><Image name='AgainBtn' size='200 80' has='Button'/></Object></Object>";
    }
    // The temporary stream is closed at the end of the statement, so the file is complete before a
    // scene is loaded from it.
    void AddScene(const std::string& name) { std::ofstream(folder.path + "/Scene/" + name) << "<Scene><Object name='" << name << "Root'/></Scene>"; }
    Callback<void()> Say(std::string what) {
        return {owner, [what] { worldsSaid += what; }};
    }
};

TEST_F(SceneManagerTest, ReportsProgressAndTakesTheMinimumTime) {
    std::vector<float> progress;
    float finishedAt = 0;
    scenes.ChangeScene(std::vector<std::string>{"Harbour", "ChapterTown2"}, {owner, [&](float p) { progress.push_back(p); }}, {owner, [&] { finishedAt = float(Clock::Now()); }}, 2);
    EXPECT_TRUE(scenes.IsLoadingScene());
    Engine::Run(0.9);
    ASSERT_FALSE(progress.empty());
    EXPECT_TRUE(std::is_sorted(progress.begin(), progress.end()));
    EXPECT_EQ(progress.front(), 0);
    // With a minimum of 2 s, the full progress is due at 1 s; at 0.9 s it still stands at 0.35.
    EXPECT_EQ(progress.back(), 0.35f);
    Engine::Run(0.2);
    EXPECT_EQ(progress.back(), 1) << "the full progress is reported a second before the end";
    Engine::Run(0.8);
    EXPECT_TRUE(scenes.IsLoadingScene());
    Engine::Run(0.2);
    // This compares the absolute clock, so no engine time may pass before ChangeScene().
    EXPECT_GE(finishedAt, 2);
    EXPECT_LT(finishedAt, 2.05);
    EXPECT_FALSE(scenes.IsLoadingScene());
    EXPECT_NE(Scenes::Find("HarbourRoot"), nullptr);
    EXPECT_NE(Scenes::Find("ChapterTown2Root"), nullptr);
}

TEST_F(SceneManagerTest, LoadsEvenIfTheProgressCallbackThrows) {
    // The exception must not escape or stop the load, and the finish callback still has to run.
    // The minimum time of 0 lets 0.2 s suffice.
    scenes.ChangeScene("Harbour", {owner, [](float) { throw std::runtime_error("there is no progress bar"); }}, Say("there"), 0);
    Engine::Run(0.2);
    EXPECT_EQ(worldsSaid, "there");
    EXPECT_FALSE(scenes.IsLoadingScene());
}

TEST_F(SceneManagerTest, ChangesWorldsDuringAPause) {
    // The wait of 2 s must run on although the game is paused; otherwise the change would never
    // finish.
    TimeScaleStatic::PauseGame();
    scenes.ChangeToTownScene(Say("there"));
    Engine::Run(1.9);
    EXPECT_EQ(worldsSaid, "");
    Engine::Run(0.2);
    EXPECT_EQ(worldsSaid, "town there");
}

TEST_F(SceneManagerTest, LoadsOnlyTheLastWorldRequestedDuringALoad) {
    scenes.ChangeToTownScene(Say("1 "));
    ui.Add<OpenDialog>();
    ui.Add<Curtain>();
    Engine::Run(1);
    scenes.ChangeToScene(Say("2 "));
    // This replaces the waiting request, so the callback with "2 " is dropped together with its
    // world.
    scenes.ChangeToNetFish(Say("3 "));
    EXPECT_NE(ui.Get<OpenDialog>(), nullptr);  // a waiting change closes the old panels only when it begins
    // The town is finished at about 2 s, and the waiting change begins right away: the dialog is
    // closed, and loading continues.
    Engine::Run(1.1);
    EXPECT_EQ(worldsSaid, "town 1 ");
    EXPECT_TRUE(scenes.IsLoadingScene());
    EXPECT_EQ(ui.Get<OpenDialog>(), nullptr);
    EXPECT_NE(ui.Get<Curtain>(), nullptr);
    Engine::Run(2.1);
    EXPECT_EQ(worldsSaid, "town 1 fish 3 ");
    EXPECT_EQ(Scenes::Active().Name(), "ChapterNetFish");
}

TEST_F(SceneManagerTest, MissingWorldLeadsToTheHarbourOrAFailurePanel) {
    // The first pass uses a world whose scene file is missing, the second one without any rules.
    // Both must end in the harbour and still run the caller's callback.
    for (bool known : {true, false}) {
        // The type is set by hand, so the later check proves that the fallback resets it to
        // Normal.
        AppStatic().GameType = known ? GameType::Christmas : GameType::Aquarium;
        if (known) scenes.ChangeToChristmas(Say("there "));
        else scenes.ChangeToAquarium(Say("there "));
        Engine::Run(2.2);
        // Reads the string and empties it for the next pass.
        EXPECT_EQ(std::exchange(worldsSaid, ""), "harbour there ");
        EXPECT_EQ(AppStatic().GameType, GameType::Normal);
        EXPECT_FALSE(scenes.IsLoadingScene());
    }
    Text::SetTranslator([](const std::string& key) { return key == "Failure_Scene" ? std::string("Install it again") : key; });
    std::filesystem::remove(folder.path + "/Scene/Harbour");
    // The loop above has already loaded the harbour, so its parsed template must be forgotten for
    // the deleted file to matter.
    Templates::Forget();
    scenes.ChangeToScene();
    // If even the harbour is missing, the failure shows well before the usual 2 s.
    Engine::Run(0.2);
    EXPECT_FALSE(scenes.IsLoadingScene());
    auto* failure = ui.Get<FailurePanel>();
    ASSERT_NE(failure, nullptr);
    EXPECT_EQ(failure->m_go()->Find("Root/Reason")->Get<Text>()->GetText(), "Install it again");
    AddScene("Harbour");
    // With the file back in place, the tap on the panel tries the load again, and success closes
    // the panel.
    Tap();
    Engine::Run(2.2);
    EXPECT_EQ(worldsSaid, "harbour ");
    EXPECT_EQ(ui.Get<FailurePanel>(), nullptr);
}
