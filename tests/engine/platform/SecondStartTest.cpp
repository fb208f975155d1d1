#include "engine/platform/SingleInstance.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "../../tools/Command.h"
#include "../storage/TemporaryFolder.h"
#include "engine/storage/KeyValueStore.h"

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

// Some network drives refuse all locks, and some are used by several computers. For the game, both look as if another one had the lock.
TEST(SingleInstance, ExplainsALockThatNoOpenWindowHas) {
    TemporaryFolder folder;
    const std::string saved = folder.path + "/tidemill", program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("tidemill");
    auto locked = KeyValueStore::Open(saved);
    auto start = [&] {
        const std::string home = ShellWord(folder.path);
        return RunCommand(fmt::format("env -u DISPLAY -u WAYLAND_DISPLAY XDG_DATA_HOME={} XDG_STATE_HOME={} {}", home, home, ShellWord(program))).second;
    };
    const std::string refused = start();
    EXPECT_NE(refused.find("can't be locked:\n" + saved), std::string::npos) << refused;
    EXPECT_NE(refused.find("\nXDG_DATA_HOME="), std::string::npos) << "the command is on a line of its own";
    SingleInstance window(saved);
    const std::string called = start();
    EXPECT_NE(called.find("already running"), std::string::npos) << called;
    EXPECT_TRUE(window.WasCalled());
}
