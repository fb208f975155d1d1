// How ./play behaves while a game is open, after a power cut, and when a build fails. An open game locks its content.
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>

#include "../engine/storage/TemporaryFolder.h"
#include "Command.h"

TEST(PlayTest, DoesNotRebuildWhileAGameIsOpen) {
    namespace fs = std::filesystem;
    TemporaryFolder folder;
    fs::create_directories(folder.path + "/build/content");
    fs::create_directories(folder.path + "/build/play");
    fs::create_directories(folder.path + "/tools");
    fs::copy("play", folder.path + "/play");
    for (const char* script : {"prepare.sh", "packages.sh"}) fs::copy(std::string("tools/") + script, folder.path + "/tools/" + script);
    std::ofstream(folder.path + "/build/play/tidemill") << "#!/bin/sh\necho shown\n";
    fs::permissions(folder.path + "/build/play/tidemill", fs::perms::owner_all);
    int game = open((folder.path + "/build/content").c_str(), O_RDONLY | O_CLOEXEC);
    flock(game, LOCK_SH);
    EXPECT_EQ(RunCommand(folder.path + "/play").second, "Tidemill is open. To update it, close it first.\nshown\n");
    close(game);
}

TEST(PlayTest, CompilesFilesThatAPowerCutHasEmptied) {
    namespace fs = std::filesystem;
    TemporaryFolder folder;
    auto write = [&](const std::string& name, const std::string& text) {
        fs::create_directories(fs::path(folder.path + "/" + name).parent_path());
        std::ofstream(folder.path + "/" + name) << text;
        fs::permissions(folder.path + "/" + name, fs::perms::owner_all);
    };
    write("bin/cmake", "#!/bin/sh\necho cmake version 3.25.1\n");
    write("bin/ninja", "#!/bin/sh\n[ -e \"$2/Game.o\" ] && echo nothing to do || echo compiles\n");
    write("build/play/CMakeCache.txt", "CMAKE_HOME_DIRECTORY:INTERNAL=" + folder.path + "\n");
    write("build/play/build.ninja", "# CMake Version 3.25\n");
    write("build/play/Game.o", "compiled");
    write("build/play/run/rest", "");
    const std::string compile = fmt::format("bash -euc 'here=$PWD; cd {0}; PATH={0}/bin:$PATH; . \"$here/tools/prepare.sh\"; compile play'", folder.path);
    EXPECT_EQ(RunCommand(compile).second, "nothing to do\n");
    write("build/play/Game.o", "");
    EXPECT_EQ(RunCommand(compile).second, "Preparing the build.\ncompiles\n");
}

TEST(PlayTest, FailedBuildsExplainHowToStartAgain) {
    TemporaryFolder folder;
    const std::string prepare = fmt::format("here=$PWD; cd {}; mkdir -p build; . \"$here/tools/prepare.sh\"; cmake() {{ :; }}; ninja() {{ false; }}; ", folder.path);
    for (const char* step : {"compile play", "build_content build/play"}) {
        auto [status, said] = RunCommand(fmt::format("bash -euc '{}{}'", prepare, step));
        EXPECT_EQ(status, 1) << step;
        EXPECT_TRUE(said.ends_with(" If you have changed nothing, delete the folder build and start again.\n")) << said;
    }
}
