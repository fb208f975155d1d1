// How ./play prepares and starts a small program in place of the game: on unusual computers and drives, twice at the same time, while a game
// is open, after a power cut, after changes of a header, and when a step fails.
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>

#include "../engine/storage/TemporaryFolder.h"
#include "Command.h"

namespace fs = std::filesystem;

struct PlayTest : testing::Test {
    TemporaryFolder folder{fs::temp_directory_path()};

    PlayTest() {
        fs::permissions(folder.path, fs::perms::all);
        fs::create_directory(folder.path + "/tools");
        for (std::string script : {"play", "tools/prepare.sh", "tools/packages.sh"}) fs::copy(script, folder.path + "/" + script);
        Write("tools/packages.txt", "bash");
        Write("package.json", "{}");
        Write("package-lock.json", "{}");
        Write("bin/df", "#!/bin/sh");  // lists no drives: if one is nearly full, errors end with a hint at it
        Write("bin/npm", "#!/bin/sh\n[ -z \"$npm_config_registry\" ] && mkdir node_modules");
        Write("CMakePresets.json", R"({"version": 6, "configurePresets": [{"name": "play", "generator": "Ninja", "binaryDir": "${sourceDir}/build/play"}]})");
        Write("CMakeLists.txt", "cmake_minimum_required(VERSION 3.25)\nproject(Game LANGUAGES C)\nadd_executable(tidemill game.c)\nadd_executable(tidemill-content content.c)");
        Write("game.c", "#include <stdio.h>\n#include <stdlib.h>\nint main() { return puts(getenv(\"LD_LIBRARY_PATH\") ? \"old libraries\" : \"game\") < 0; }");
        Write("content.c", "#include <stdlib.h>\nint main() { return system(\"mkdir -p build/content && touch build/content/index\"); }");
    }

    void Write(const std::string& name, const std::string& text) {
        const fs::path path = folder.path + "/" + name;
        fs::create_directories(path.parent_path());
        std::ofstream(path) << text << '\n';
        fs::permissions(path, fs::perms::all);
    }
    // Runs a command in the folder, with the programs in bin/ first in PATH. Returns its output.
    std::string Run(const std::string& command) const {
        return RunCommand("cd " + ShellWord(folder.path) + "; export HOME=\"$PWD\" CCACHE_DIR=\"$PWD/.ccache\" XDG_DATA_HOME= XDG_STATE_HOME= DISPLAY=:0 PATH=\"$PWD/bin:$PATH\"; " + command).second;
    }
    // Runs ./play as an ordinary user, even if the tests run as root.
    std::string PlayAsUser() const { return Run(geteuid() == 0 ? "setpriv --reuid=65534 --clear-groups ./play" : "./play"); }
};

TEST_F(PlayTest, IgnoresOtherToolsAndTheirVariables) {
    for (std::string tool : {"cmake", "ninja", "cc", "gcc", "ld", "pkg-config", "ccache"}) Write("bin/" + tool, "#!/bin/sh\nexit 1");
    Write("old/libstdc++.so.6", "");
    Write("windows/npm", "#!/bin/sh\nexit 1");  // in WSL, Windows' programs are below folders such as /mnt/c
    const std::string variables = "PATH=\"/mnt/./..$PWD/windows:$PATH\" CC=false CFLAGS=-none LDFLAGS=-none CMAKE_TOOLCHAIN_FILE=/none LD_LIBRARY_PATH=$PWD/old TMPDIR=/none npm_config_registry=none";
    const std::string said = Run(variables + " ./play");
    EXPECT_TRUE(said.ends_with("\ngame\n")) << said;
    EXPECT_EQ(Run("./play"), "ninja: Entering directory `build/play'\nninja: no work to do.\ngame\n");
}

TEST_F(PlayTest, SecondStartWaitsForTheFirst) {
    // The first start downloads until the second one has said something.
    Write("bin/npm", "#!/bin/sh\nmkdir node_modules && until [ -s second ]; do sleep 0.01; done");
    const std::string said = Run("./play > first & until [ -d node_modules ]; do sleep 0.01; done; ./play > second; wait; tail -n 1 first; cat second");
    EXPECT_EQ(said,
              "game\nAnother terminal is installing or building the game. Waiting until it has finished.\n"
              "ninja: Entering directory `build/play'\nninja: no work to do.\ngame\n");
}

TEST_F(PlayTest, DoesNotRebuildWhileAGameIsOpen) {
    Write("build/play/tidemill", "#!/bin/sh\necho shown");
    fs::create_directories(folder.path + "/build/content");
    int game = open((folder.path + "/build/content").c_str(), O_RDONLY | O_CLOEXEC);
    flock(game, LOCK_SH);  // as the game does
    EXPECT_EQ(Run("./play"), "Tidemill is open. To update it, close it first.\nshown\n");
    close(game);
}

TEST_F(PlayTest, StartsTheProgramInAFolderOfSomebodyElse) {
    Write("build/play/tidemill", "#!/bin/sh\necho shown");
    const fs::perms readable = fs::perms(0555);
    fs::permissions(folder.path, readable);
    EXPECT_TRUE(PlayAsUser().starts_with("This folder is not writable: " + folder.path)) << "without content, the program can't start";
    fs::permissions(folder.path, fs::perms::all);
    Write("build/content/index", "");
    fs::permissions(folder.path, readable);
    EXPECT_EQ(PlayAsUser(), "shown\n");
    fs::permissions(folder.path, fs::perms::all);
}

TEST_F(PlayTest, SaysHowToGetFilesBackFromRoot) {
    const std::string build = folder.path + "/build";
    fs::create_directory_symlink("/usr", build);  // belongs to root on every computer
    const std::string said = PlayAsUser();
    EXPECT_TRUE(said.starts_with(build + " belongs to root") && said.ends_with(" " + build + "\n")) << said;
}

TEST_F(PlayTest, StartsTheBuildAnewOnlyIfNeeded) {
    Run("./play");
    struct Case {
        std::string command;
        bool anew;
    };
    for (const auto& [command, anew] : std::vector<Case>{
             {"touch CMakePresets.json tools/prepare.sh", false},                  // as git does
             {"mkdir build/play/saves && touch build/play/saves/.lock", false},    // as the tests do
             {"truncate -s 0 build/play/CMakeFiles/tidemill.dir/game.c.o", true},  // by a power cut
             {"echo >> CMakePresets.json", true},
             {"mkdir \"Tom's #1 & x^y\" && mv [!T]* Tom* && cd Tom*", true},
         }) {
        const std::string said = Run(command + " && ./play");
        EXPECT_EQ(said.starts_with("Preparing the build.\n"), anew) << command << '\n'
                                                                    << said;
        EXPECT_TRUE(said.ends_with("\ngame\n")) << command << '\n'
                                                << said;
    }
}

TEST_F(PlayTest, NoticesEachChangeOfThePrecompiledHeader) {
    for (std::string file : {"CMakeLists.txt", "CMakePresets.json"}) fs::copy(file, folder.path, fs::copy_options::overwrite_existing);
    // cmake needs a file for each of the other programs, although ./play doesn't build them.
    for (std::string other : {"src/Game.cpp", "tools/player/Main.cpp", "tools/simulation/Main.cpp", "tools/simulation/Player.cpp", "tools/film/Main.cpp", "tests/data/WorldTables.cpp", "tests/Tests.cmake"}) Write(other, "");
    Write("tools/content/Main.cpp", "#include \"../../content.c\"");
    Write("src/engine/Pch.h", "");
    Write("src/engine/Word.h", "#pragma once\n// comment\n#define WORD \"old\"\nstruct Word {};");
    Write("src/main.cpp", "#include \"engine/Word.h\"\n#include <cstdio>\nint main() { return std::puts(WORD) < 0; }");
    Run("./play");
    Write("src/engine/Pch.h", "#include \"engine/Word.h\"");
    // An outdated header only shows when main.cpp is compiled, so change this file, too.
    struct Case {
        std::string change, word;
    };
    for (const auto& [change, word] : std::vector<Case>{{"", "old"}, {"s/comment/changed/", "old"}, {"s/struct /struct  /", "old"}, {"s/old/new/", "new"}}) {
        const std::string said = Run("sed -i '" + change + "' src/engine/Word.h; echo 'struct More;' >> src/main.cpp; ./play");
        EXPECT_TRUE(said.ends_with("\n" + word + "\n")) << change << '\n'
                                                        << said;
    }
    const std::string said = Run("mkdir New && mv [!N]* New && ccache -z && New/play && ccache --print-stats | grep -P '^(cache_miss|error_hashing_extra_file)\\t[^0]'");
    EXPECT_TRUE(said.ends_with("\nnew\n")) << "a new folder takes all files from ccache\n"
                                           << said;
    const std::string editors = Run("cd New && ccache -z && cmake -B build-debug -G Ninja && ninja -C build-debug tidemill && ccache --print-stats | grep error_hashing_extra_file");
    EXPECT_TRUE(editors.ends_with("\t0\n")) << "ccache also works in other build folders\n"
                                            << editors;
}

TEST_F(PlayTest, BuildsFilesOfTomorrowBesideAnUnreadableFolder) {
    Run("touch -d tomorrow *; mkdir -m 0 lost+found");
    const std::string said = PlayAsUser();
    EXPECT_TRUE(said.ends_with("\ngame\n")) << said;
    Run("rmdir lost+found");
}

TEST_F(PlayTest, StartsOnDrivesWithoutLocks) {
    Write("bin/flock", "#!/bin/sh\necho 'flock: No locks available' >&2\nexit 71");
    const std::string said = Run("./play");
    EXPECT_TRUE(said.starts_with("Downloading pictures and fonts.\n") && said.ends_with("\ngame\n")) << said;
}

TEST_F(PlayTest, RefusesPathsThatTheBuildCannotHandle) {
    const std::string said = Run("mkdir 'a;b' && cp -r play tools 'a;b' && 'a;b/play'");
    EXPECT_EQ(said, "The build can't handle the character ; in the path of this folder. Rename the folder: " + folder.path + "/a;b\n");
}

TEST_F(PlayTest, EndsWithoutAdviceAfterCtrlC) {
    Run("./play");
    // Ctrl+C interrupts all processes that ./play has started. This program then fails, as ninja does.
    Write("content.c", "#include <signal.h>\nint main() { signal(SIGINT, SIG_IGN); kill(0, SIGINT); return 1; }");
    const std::string said = Run("env --default-signal=INT setsid --wait ./play");
    EXPECT_TRUE(said.ends_with("Linking C executable tidemill-content\n")) << said;
}

TEST_F(PlayTest, FailuresSayWhatHelps) {
    const std::string copy = "The game can't be built in this folder: " + folder.path + ". Copy it into your home folder, and start the copy.\n";
    struct Case {
        std::string file, text, advice;
    };
    for (const Case& c : std::vector<Case>{
             {"bin/chmod", "#!/bin/sh", copy},            // as on FAT
             {"bin/install", "#!/bin/sh\nexit 1", copy},  // as in Windows' folders
             {"game.c", "error", "If you have changed nothing, delete the folder build and start again.\n"},
             {"bin/df", "#!/bin/sh\necho 'Avail Mounted on\n 90000 /\n 12 /home'", "The disk is full: only 12 MB are free in /home. The first start needs up to 2.5 GB.\n"},
         }) {
        Write(c.file, c.text);
        const std::string said = Run("./play");
        EXPECT_TRUE(said.ends_with(c.advice)) << said;
        fs::remove(folder.path + "/" + c.file);
    }
}
