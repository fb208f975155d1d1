// Runs tidemill-robot, and reads the game that it keeps for a player.
#include <gtest/gtest.h>

#include <filesystem>

#include "../engine/storage/TemporaryFolder.h"
#include "Command.h"
#include "engine/storage/KeyValueStore.h"

TEST(RobotTest, KeepsItsGameButReplacesNoOther) {
    std::filesystem::path tool = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "tidemill-robot";
    TemporaryFolder folder;
    for (int status : {0, 1}) {
        auto [result, output] = RunCommand(fmt::format("printf 'start\\nrun 8\\ngive 3_{}\\nkeep {}' | {} -", 50 + status, folder.path, ShellWord(tool)));
        EXPECT_EQ(result, status) << output;
        std::string player = KeyValueStore::Open(folder.path + "/tidemill")->Get("PlayerInfo").value_or("");
        EXPECT_NE(player.find("\"gem\":70,"), std::string::npos) << "20 gems from the start and 50 from the first game";
    }
}
