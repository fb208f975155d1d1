// The screens as they ship.
#include "../../engine/storage/TemporaryFolder.h"
#include "PanelFixture.h"
#include "core/EvtDispatcher.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widget.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/text/LocalizationManager.h"
#include "framework/ui/CloudPanel.h"

using namespace CFramework;

struct ScreensTest : testing::Test {
    Context context;
    Tracked owner;
    TemporaryFolder folder;
    LoadManager load;
    AssetManager assets{&load};
    UIManager ui{&assets};
    GameSceneManager scenes{nullptr};
    LocalizationManager texts{&assets};

    ScreensTest() {
        Log::SetQuiet(true);
        auto program = std::filesystem::read_symlink("/proc/self/exe");
        Assets::SetFolders((program.parent_path().parent_path() / "content").string(), folder.path);
        Mgr::Known().uiMgr = &ui;
        Mgr::Known().sceneMgr = &scenes;
        Mgr::Known().localizationMgr = &texts;
        texts.Init();
        ui.Init();
        Log::Clear();
    }
    ~ScreensTest() override { Log::SetQuiet(false); }
};

// Whatever fails on the way to the next chapter, the player gets out of the clouds.
TEST_F(ScreensTest, NobodyStaysInTheClouds) {
    static std::string said;
    said.clear();
    std::filesystem::create_directories(folder.path + "/Scene");
    std::ofstream(folder.path + "/Scene/Next") << "<Scene><Object/></Scene>";
    WorldRules::Get().worlds = {{GameType::Normal, [] { return std::string("Next"); }, [] { said += "scene "; }, {}}};
    ChapterRules& rules = ChapterRules::Get();
    rules.GetCurrentChapterUseIndex = [] { return 2; };
    rules.ChangeSize = [](bool) { throw std::runtime_error("no camera"); };
    rules.GetUnlockReward = []() -> ChapterRules::Reward { throw std::runtime_error("no data"); };
    rules.AddChapterGiftPanel = [](int index) { said += fmt::format("gift{} ", index); };
    EvtDispatcher::AddListener(Events::OnTutorialMapInter, {owner, [] { said += "claim "; }}, true);
    EvtDispatcher::AddListener(Events::InspectGuide, {owner, [] { said += "out "; }}, true);
    AppStatic().CanAutoOpenChapterBag = true;

    auto* clouds = ui.Add<CloudPanel>();
    clouds->PlaySceneChangeAnim("Salty Bay", "", "x150%");
    Engine::Run(5);
    EXPECT_EQ(said, "scene ");
    Engine::Run(8);
    EXPECT_EQ(said, "scene claim ");
    Button* claim = clouds->m_go()->Find("Root/Chapter/ClaimBtn")->Get<Button>();
    for (int tap = 0; tap < 2; ++tap) Pointers::Click(*claim->Object());
    Engine::Run(3.2);
    EXPECT_EQ(said, "scene claim gift2 out ");
    EXPECT_EQ(ui.Get<CloudPanel>(), nullptr);
    EXPECT_EQ(Log::Find("no camera").size(), 2u);
}
