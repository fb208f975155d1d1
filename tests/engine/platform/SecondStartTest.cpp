#include "engine/platform/SecondStart.h"

#include "../storage/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <filesystem>

TEST(SecondStart, CallsTheRunningGame) {
    TemporaryFolder folder;
    EXPECT_FALSE(SecondStart::Call(folder.path));
    std::ofstream(folder.path + "/running") << "left behind";
    {
        SecondStart game(folder.path);
        EXPECT_FALSE(game.WasCalled());
        EXPECT_TRUE(SecondStart::Call(folder.path));
        EXPECT_TRUE(SecondStart::Call(folder.path));
        EXPECT_TRUE(game.WasCalled());
        EXPECT_FALSE(game.WasCalled());
    }
    EXPECT_FALSE(SecondStart::Call(folder.path));
    std::string deep = folder.path + "/" + std::string(120, 'x');
    std::filesystem::create_directories(deep);
    SecondStart game(deep);  // no room for such a path
    EXPECT_FALSE(SecondStart::Call(deep));
}
