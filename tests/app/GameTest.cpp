#include "GameTest.h"

#include <chrono>
#include <filesystem>
#include <thread>

GameTest::GameTest() {
    Log::SetQuiet(true);
    settings.content = "build/content";
    settings.player = folder.path;
    settings.store = KeyValueStore::InMemory();
    settings.hasTutorials = false;
}
GameTest::~GameTest() { Log::SetQuiet(false); }

void GameTest::SetUp() { ASSERT_TRUE(std::filesystem::exists("build/content/index")) << "build the content first: ./test"; }

void GameTest::Start() {
    game.reset();
    Log::Clear();
    game = std::make_unique<Game>(settings);
}

double GameTest::RunUntil(const std::function<bool()>& holds, double atMost) {
    double begin = Clock::RealNow();
    int patience = 6000;
    while (!holds()) {
        if (Clock::RealNow() - begin > atMost) {
            if (--patience == 0) {
                ADD_FAILURE() << "the condition still doesn't hold after " << atMost << " s";
                break;
            }
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        Engine::Step(1.0 / 60);
    }
    return Clock::RealNow() - begin;
}

void GameTest::Write(const std::string& file, const std::string& text) const {
    std::filesystem::create_directories((std::filesystem::path(folder.path) / file).parent_path());
    std::ofstream(folder.path + "/" + file) << text;
}

bool GameTest::IsOpen(std::string_view panel) { return Mgr::uiMgr() && Mgr::uiMgr()->Get(panel); }
bool GameTest::InHarbour() { return IsOpen("MainPanel") && !IsOpen("SceneQuickChangePanel"); }

void HarbourTest::SetUp() {
    GameTest::SetUp();
    Start();
    RunUntil(InHarbour, 30);
}

GameObject* HarbourTest::Widget(const std::string& path) {
    size_t slash = path.find('/');
    GameObject* panel = Scenes::Find(path.substr(0, slash));
    return panel ? panel->Find(path.substr(slash + 1)) : nullptr;
}

std::string HarbourTest::Shown(const std::string& path) {
    GameObject* widget = Widget(path);
    return widget && widget->ActiveInHierarchy() ? widget->Get<Text>()->GetText() : "";
}
