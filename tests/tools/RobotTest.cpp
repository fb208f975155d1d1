// Runs tidemill-robot, and reads the game that it keeps for a player.
#include <gtest/gtest.h>

#include <filesystem>

#include "Command.h"
#include "engine/storage/KeyValueStore.h"

TEST(RobotTest, KeepsItsGameButReplacesNoOther) {
    std::filesystem::path tool = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "tidemill-robot";
    std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("tidemill-kept-{}", getpid());
    for (int status : {0, 1}) {
        auto [result, output] = RunCommand(fmt::format("printf 'start\\nrun 8\\ngive 3_{}\\nkeep {}' | {} -", 50 + status, folder.string(), ShellWord(tool)));
        EXPECT_EQ(result, status) << output;
        std::string player = KeyValueStore::Open(folder / "tidemill")->Get("PlayerInfo").value_or("");
        EXPECT_NE(player.find("\"gem\":70,"), std::string::npos) << "20 gems from the start and 50 from the first game";
    }
    std::filesystem::remove_all(folder);
}
