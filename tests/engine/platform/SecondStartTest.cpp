#include "engine/platform/SingleInstance.h"

#include "../storage/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <filesystem>

TEST(SingleInstance, CallsTheRunningGame) {
    TemporaryFolder folder;
    EXPECT_FALSE(SingleInstance::Call(folder.path));
    std::ofstream(folder.path + "/running") << "left behind";
    {
        SingleInstance game(folder.path);
        EXPECT_FALSE(game.WasCalled());
        EXPECT_TRUE(SingleInstance::Call(folder.path));
        EXPECT_TRUE(SingleInstance::Call(folder.path));
        EXPECT_TRUE(game.WasCalled());
        EXPECT_FALSE(game.WasCalled());
    }
    EXPECT_FALSE(SingleInstance::Call(folder.path));
    std::string deep = folder.path + "/" + std::string(120, 'x');
    std::filesystem::create_directories(deep);
    SingleInstance game(deep);  // the path is too long for a socket
    EXPECT_FALSE(SingleInstance::Call(deep));
}
