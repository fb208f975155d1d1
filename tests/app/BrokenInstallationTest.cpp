// Installations with missing or damaged files. The player must read what to do, unless the game can continue without the file.
#include <filesystem>

#include "../../tools/player/EnterWorld.h"
#include "../../tools/player/GrownChapter.h"
#include "GameTest.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widget.h"
#include "framework/ui/FailurePanel.h"

// Read starts the game and returns the first text that explains a failure, or an empty string if
// none appears. Ship is called before it when the index, rather than a single file, is to be
// damaged.
class BrokenInstallationTest : public GameTest {
protected:
    // The text that the player reads within 12 seconds, in the game or in a message box.
    std::string Read() {
        std::string told;
        Start();
        CFramework::FailurePanel::SetMessageBox([&](const std::string& sentence) { told = sentence; });
        // Runs the game second by second, so that the loop ends as soon as either way of telling
        // the player has filled the string.
        for (int second = 0; second < 12 && told.empty(); ++second) {
            Engine::Run(1);
            // A failure can be shown by the panel of the loading screen or by the general one. An
            // inactive panel doesn't count, since the player can't see its text.
            for (const char* path : {"PreLoadingPanel/Failure/Root/Reason", "UI/UIRoot/FailurePanel/Root/Reason"})
                if (GameObject* reason = Scenes::Find(path); reason && reason->ActiveInHierarchy()) told = reason->Get<Text>()->GetText();
        }
        return told;
    }
    // Uses the shipped content with a changed index.
    void Ship(const std::function<void(std::string&)>& change) {
        // The path is relative to the working directory, so the tests must run from the directory
        // that contains build.
        std::filesystem::path from = std::filesystem::absolute("build/content"), to = folder.path + "/content";
        // Removes what an earlier case left. Links are removed without touching the shipped files
        // to which they point.
        std::filesystem::remove_all(to);
        std::filesystem::create_directories(to);
        for (const auto& entry : std::filesystem::directory_iterator(from))
            if (entry.path().filename() != "index") std::filesystem::create_symlink(entry.path(), to / entry.path().filename());
        std::ifstream file(from / "index", std::ios::binary);
        std::string index{std::istreambuf_iterator<char>(file), {}};
        change(index);
        // An empty index isn't written at all, which is how the case "missing" gets its missing
        // file.
        if (!index.empty()) std::ofstream(to / "index", std::ios::binary) << index;
        settings.content = to;
    }
};

TEST_F(BrokenInstallationTest, DamagedIndexIsReported) {
    struct {
        const char* what;
        std::function<void(std::string&)> change;
    } cases[] = {{"missing", [](std::string& index) { index.clear(); }},
                 {"cut in the middle", [](std::string& index) { index.resize(index.size() / 2); }},
                 {"cut at its end", [](std::string& index) { index.resize(index.size() - 5); }}};
    for (auto& c : cases) {
        Ship(c.change);
        EXPECT_NE(Read().find("install Tidemill again"), std::string::npos) << c.what;
    }
}

TEST_F(BrokenInstallationTest, DamagedMainFilesAreReported) {
    for (const char* file : {"Scene/Loading", "Scene/Harbour", "Template/style", "UI/UI", "UI/PreLoadingPanel", "UI/FailurePanel", "UI/MainPanel", "UI/TopPanel", "UI/ActionButton"}) {
        // The tag is never closed, so the file exists but can't be read as a template.
        Write(file, "<Object");
        EXPECT_NE(Read().find("install Tidemill again"), std::string::npos) << file;
        // Without this, the next case would have two damaged files, and its message could come
        // from the wrong one.
        std::filesystem::remove(folder.path + "/" + file);
    }
}

// The log names the missing template, and the game continues.
TEST_F(BrokenInstallationTest, GameRunsWithoutAWorldTemplate) {
    Start();
    RunUntil(InHarbour, 30);
    DataStatic::player()->ChangeChapter();
    GrowChapter(200, true);
    for (const char* file : {"World/WarehouseWorker", "World/WarehousePorter", "World/MoneyBundle", "Prefab/RestaurantPreInBox", "Prefab/LegoLand/LittleCash"}) {
        SCOPED_TRACE(file);
        // Cuts off only the first directory: "Prefab/LegoLand/LittleCash" becomes
        // "LegoLand/LittleCash", whose beginning then selects the world to enter.
        const std::string name = std::string(file).substr(std::string_view(file).find('/') + 1);
        Write(file, "<Object");
        Start();
        EXPECT_TRUE(EnterWorld(name.starts_with("LegoLand") ? GameType::LegoLand : GameType::Normal));
        // Waits for the log entry first, as proof that the game has really asked for the damaged
        // template before the test checks that it still runs.
        RunUntil([&] { return !Log::Find(fmt::format("there is no template '{}'", name)).empty(); }, 60);
        Engine::Run(5);
        EXPECT_TRUE(game->OpenPanel("TaskPanel"));
        std::filesystem::remove(folder.path + "/" + file);
    }
}
