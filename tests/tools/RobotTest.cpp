// Runs tidemill-robot, and reads the game that it keeps for a player.
#include <gtest/gtest.h>

#include <filesystem>

#include "../engine/storage/TemporaryFolder.h"
#include "Command.h"
#include "engine/storage/KeyValueStore.h"

static std::string Tool() { return ShellWord(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "tidemill-robot"); }

// Types these lines for the robot. Returns its exit status and its output.
static std::pair<int, std::string> PlayRobot(const std::string& commands) { return RunCommand(fmt::format("echo {} | {} -", ShellWord(commands), Tool())); }

TEST(RobotTest, KeepsItsGameButReplacesNoOther) {
    TemporaryFolder folder;
    for (int status : {0, 1}) {
        auto [result, output] = PlayRobot(fmt::format("start\nrun 8\ngive 3_{}\nkeep {}", 50 + status, folder.path));
        EXPECT_EQ(result, status) << output;
        std::string player = KeyValueStore::Open(folder.path + "/tidemill")->Get("PlayerInfo").value_or("");
        EXPECT_NE(player.find("\"gem\":70,"), std::string::npos) << "20 gems from the start and 50 from the first game";
    }
}

TEST(RobotTest, ContinuesItsGameIfItCannotKeepIt) {
    auto [result, output] = PlayRobot("start\nrun 8\ngive 3_50\nkeep /proc\nsave PlayerInfo/gem");  // even root can't write there
    EXPECT_EQ(result, 1);
    EXPECT_NE(output.find("can't be copied"), std::string::npos) << output;
    EXPECT_TRUE(output.ends_with("\n70\n")) << output;
}

TEST(RobotTest, SaysWhereTheLogOfACrashIs) {
    TemporaryFolder folder;
    // The signal of an invalid memory access arrives after the robot has answered its first command.
    const std::string crash = "mkfifo typed && { " + Tool() + " - < typed 2> said & } && exec 3> typed && echo dance >&3 && until [ -s said ]; do sleep 0.01; done; kill -SEGV $!; wait; cat said";
    const std::string output = RunCommand("cd " + ShellWord(folder.path) + " && export XDG_STATE_HOME=$PWD TMPDIR=$PWD && " + crash).second;
    EXPECT_NE(output.find("Tidemill has crashed. For details, see " + folder.path + "/tidemill/crash-"), std::string::npos) << output;
}
