// Tests panels with the templates that ship with the game.
#include <filesystem>

#include "../../engine/storage/TemporaryFolder.h"
#include "PanelFixture.h"
#include "core/SupportBehavior.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widget.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/text/LocalizationManager.h"
#include "spare/web/LoadManager.h"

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
        Mgr::Managers().uiMgr = &ui;
        Mgr::Managers().sceneMgr = &scenes;
        Mgr::Managers().localizationMgr = &texts;
        texts.Init();
        ui.Init();
        Log::Clear();
    }
    ~ScreensTest() override { Log::SetQuiet(false); }
};

// The world's camera changes its zoom behind these panels, so they must cover the whole screen.
TEST_F(ScreensTest, PanelsThatHideTheWorldCoverIt) {
    int hiding = 0;
    for (const std::string& name : Assets::Names("UI")) {
        const UIConfigData* row = UIConfig::GetUIConfig(name);
        if (!row || !row->isHideScene) continue;
        ++hiding;
        GameObject* panel = ui.Add(name);
        ASSERT_TRUE(panel) << name;
        Engine::Run(0.1);
        Vector2 edge = Canvas::ScreenUnits() * 0.499f * Canvas::WorldPerUnit();
        EXPECT_TRUE(std::ranges::any_of(panel->GetAllInChildren<Image>(), [&](const Image* image) {
            const UiRect* rect = image->Object()->Rect();
            return image->Alpha() == 1 && rect->ContainsWorld(edge) && rect->ContainsWorld(-edge);
        })) << name;
        panel->Destroy();
    }
    EXPECT_GT(hiding, 0);
}

// The title is set in the frame that opens the panel. Start() and the usual LateUpdate() of its components follow only in the next frame.
TEST_F(ScreensTest, RibbonsFitTheirTitleInTheFirstFrame) {
    GameObject* sheet = nullptr;
    auto open = [&] {
        sheet = ui.Add("TaskPanel");
        sheet->Find("Top/Title")->Get<Text>()->SetText("Bay");
    };
    SupportBehavior::AddCallbackAfter(0.05f, {&owner, open}, true);
    while (!sheet && Clock::Now() < 1) Engine::Step(1.0 / 60);
    ASSERT_TRUE(sheet);
    const UiRect* ribbon = sheet->Find("Top/Ribbon")->Rect();
    float first = ribbon->Size().x;
    Engine::Run(0.1);
    EXPECT_EQ(first, ribbon->Size().x);
    EXPECT_EQ(first, 360);
}
