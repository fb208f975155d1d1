// ./play beside an open game, which holds its content.
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>

#include "../engine/storage/TemporaryFolder.h"
#include "Command.h"

TEST(PlayTest, AnOpenGameIsShownAndNotSweptAway) {
    namespace fs = std::filesystem;
    TemporaryFolder folder;
    fs::create_directories(folder.path + "/build/content");
    fs::create_directories(folder.path + "/build/play");
    fs::create_directories(folder.path + "/tools");
    fs::copy("play", folder.path + "/play");
    fs::copy("tools/prepare.sh", folder.path + "/tools/prepare.sh");
    std::ofstream(folder.path + "/build/play/tidemill") << "#!/bin/sh\necho shown\n";
    fs::permissions(folder.path + "/build/play/tidemill", fs::perms::owner_all);
    int game = open((folder.path + "/build/content").c_str(), O_RDONLY | O_CLOEXEC);
    flock(game, LOCK_SH);
    EXPECT_EQ(RunCommand(folder.path + "/play").second, "Tidemill is open. To update it, close it first.\nshown\n");
    close(game);
}
