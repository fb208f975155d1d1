// The game must compile on a new machine on which only the packages of tools/packages.txt were installed. No header may come from another
// package that happens to be here.
#include <gtest/gtest.h>

#include <filesystem>
#include <set>
#include <sstream>

#include "Command.h"

static std::set<std::string> Lines(const std::string& command) {
    std::istringstream said(RunCommand(command).second);
    std::set<std::string> lines;
    for (std::string line; std::getline(said, line);) lines.insert(line);
    return lines;
}

TEST(PackagesTest, InstallEachHeaderThatTheBuildReads) {
    if (RunCommand("command -v apt-cache").first != 0) GTEST_SKIP() << "this system has no apt-cache";
    const std::string build = std::filesystem::read_symlink("/proc/self/exe").parent_path().string();
    auto read = Lines("ninja -C " + ShellWord(build) + " -t deps | grep -o '/usr/.*' | sort -u | xargs realpath | sort -u | xargs dpkg -S 2> /dev/null | cut -d : -f 1");
    EXPECT_TRUE(read.contains("libgtest-dev")) << "this test includes its headers";
    // This needs no downloaded package lists, because apt knows the dependencies of installed packages.
    auto brought = Lines("apt-cache depends --recurse --installed --no-recommends --no-suggests --no-conflicts --no-breaks --no-replaces --no-enhances "
                         "$(cat tools/packages.txt) | grep '^[a-z0-9]'");
    for (const std::string& package : read)
        EXPECT_TRUE(brought.contains(package)) << "the build reads headers of " << package << ", which no package in tools/packages.txt installs";
}
