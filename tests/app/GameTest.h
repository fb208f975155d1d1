#pragma once
// The whole game as it ships, without a window: its own store, folder and clock.
#include <gtest/gtest.h>

#include "../engine/storage/TemporaryFolder.h"
#include "app/Game.h"
#include "engine/Engine.h"
#include "engine/Log.h"
#include "engine/platform/Device.h"
#include "engine/scene/Scene.h"
#include "engine/storage/KeyValueStore.h"
#include "engine/time/Clock.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"

class GameTest : public testing::Test {
protected:
    GameTest() {
        Log::SetQuiet(true);
        settings.content = "build/content";
        settings.player = folder.path;
        settings.store = KeyValueStore::InMemory();
        settings.hasTutorials = false;
    }
    ~GameTest() override { Log::SetQuiet(false); }
    void SetUp() override { ASSERT_TRUE(std::filesystem::exists("build/content/index")) << "build the content first: ./test"; }

    // On the same store and folder as before.
    void Start() {
        game.reset();
        Log::Clear();
        game = std::make_unique<Game>(settings);
    }
    // Seconds until it holds; fails the test when that takes longer. The disk and the network answer from other threads: where
    // the machine is busy, they get a minute more.
    template <class Test>
    double RunUntil(Test&& holds, double atMost) {
        double begin = Clock::RealNow();
        int patience = 6000;
        while (!holds()) {
            if (Clock::RealNow() - begin > atMost) {
                if (--patience == 0) {
                    ADD_FAILURE() << "still waiting after " << atMost << " s";
                    break;
                }
                std::this_thread::sleep_for(std::chrono::milliseconds(10));
            }
            Engine::Step(1.0 / 60);
        }
        return Clock::RealNow() - begin;
    }
    // In the player's folder, where it goes before what ships.
    void Write(const std::string& file, const std::string& text) const {
        std::filesystem::create_directories((std::filesystem::path(folder.path) / file).parent_path());
        std::ofstream(folder.path + "/" + file) << text;
    }
    static bool IsOpen(std::string_view panel) {
        const CFramework::PanelClass* known = CFramework::FindPanel(panel);
        return known && Mgr::uiMgr() && Mgr::uiMgr()->Get(*known);
    }
    static bool InHarbour() { return IsOpen("MainPanel") && !IsOpen("LoadingPanel") && !IsOpen("SceneQuickChangePanel"); }

    TemporaryFolder folder;
    GameSettings settings;
    std::unique_ptr<Game> game;
};

// With the player in his harbour.
class HarbourTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        Start();
        RunUntil(InHarbour, 30);
    }
    // "ShopPanel/Root/CloseBtn"; none when that isn't there.
    static GameObject* Widget(const std::string& path) {
        size_t slash = path.find('/');
        GameObject* panel = Scenes::Find(path.substr(0, slash));
        return panel ? panel->Find(path.substr(slash + 1)) : nullptr;
    }
    // What a text says that can be seen.
    static std::string Shown(const std::string& path) {
        GameObject* widget = Widget(path);
        return widget && widget->ActiveInHierarchy() ? widget->Get<Text>()->GetText() : "";
    }
};
