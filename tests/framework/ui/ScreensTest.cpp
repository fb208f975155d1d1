// The screens as they ship.
#include <filesystem>

#include "../../engine/storage/TemporaryFolder.h"
#include "PanelFixture.h"
#include "core/EvtDispatcher.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widget.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/text/LocalizationManager.h"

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
