#pragma once
// The whole shipped game without a window, with its own store, folder and clock.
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
    GameTest();
    ~GameTest() override;
    void SetUp() override;

    // Starts or restarts the game. A restart keeps the store and the folder.
    void Start();
    // Runs the game until `holds` returns true, and returns the seconds that it took. After `atMost` seconds, it runs up to 6000 more frames
    // with a pause of 10 ms before each, because disk and network work in other threads, and the computer may be busy. Then the test fails.
    double RunUntil(const std::function<bool()>& holds, double atMost);
    // Writes a file into the player's folder, whose files replace the shipped ones.
    void Write(const std::string& file, const std::string& text) const;
    static bool IsOpen(std::string_view panel);
    static bool InHarbour();

    TemporaryFolder folder;
    GameSettings settings;
    std::unique_ptr<Game> game;
};

// The game with the player in the harbour.
class HarbourTest : public GameTest {
protected:
    void SetUp() override;
    // Finds a widget by a path like "ShopPanel/Root/CloseBtn"; null if it doesn't exist.
    static GameObject* Widget(const std::string& path);
    // The text of a widget, or "" if it is hidden or missing.
    static std::string Shown(const std::string& path);
};
