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
    GameTest();
    ~GameTest() override;
    void SetUp() override;

    // On the same store and folder as before.
    void Start();
    // Seconds until it holds; fails the test when that takes longer. The disk and the network answer from other threads: where
    // the machine is busy, they get a minute more.
    double RunUntil(const std::function<bool()>& holds, double atMost);
    // In the player's folder, where it goes before what ships.
    void Write(const std::string& file, const std::string& text) const;
    static bool IsOpen(std::string_view panel);
    static bool InHarbour();

    TemporaryFolder folder;
    GameSettings settings;
    std::unique_ptr<Game> game;
};

// With the player in his harbour.
class HarbourTest : public GameTest {
protected:
    void SetUp() override;
    // "ShopPanel/Root/CloseBtn"; none when that isn't there.
    static GameObject* Widget(const std::string& path);
    // What a text says that can be seen.
    static std::string Shown(const std::string& path);
};
