/*
 * Tests the building of asset paths and the helpers that copy, search and change text files. The
 * fixture works in a folder of its own under the system's temporary folder, made before a test and
 * removed with its contents afterwards.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "core/PathUtils.h"
#include "engine/Context.h"
#include "engine/assets/Assets.h"
#include "engine/platform/Device.h"
#include "spare/FileUtils.h"

namespace {
struct CoreFilesTest : testing::Test {
    Context fresh;
    // The process id keeps test runs that happen at the same time out of each other's files.
    std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("tidemill-files-{}", getpid());
    void SetUp() override { std::filesystem::create_directories(folder); }
    void TearDown() override { std::filesystem::remove_all(folder); }
};
}  // namespace

TEST_F(CoreFilesTest, BuildsPathsByKindOfAsset) {
    Device::SetPlayerFolder("/player");
    EXPECT_EQ(PathUtils::GetResourceResourcePath(eAssetType::UI, "MainPanel"), "UI/MainPanel");
    // The space at the end of the name must not get into the path.
    EXPECT_EQ(PathUtils::GetResourceLocalPath(eAssetType::AssetBundle, "town.ab "), "/player/AssetBundle/town.ab");
    std::filesystem::create_directories(folder / "Settings");
    // The web root comes from this settings file, so it's written before the folder is handed to
    // Assets.
    std::ofstream(folder / "Settings" / "build") << "assets.webRoot = https://example.org/game\n";
    Assets::SetFolders("", folder);
    EXPECT_EQ(PathUtils::GetResourceWebPath(eAssetType::Audio, "waves"), "https://example.org/game/Audio/waves");
    EXPECT_EQ(PathUtils::GetFileName("a/b/c.txt"), "c.txt");
    EXPECT_EQ(PathUtils::GetFileName("a/"), "");
    EXPECT_EQ(PathUtils::GetFileName("c"), "c");
}

TEST_F(CoreFilesTest, CopiesSearchesAndReplaces) {
    std::string from = folder / "from.txt", to = folder / "new" / "deep" / "to.txt";
    std::ofstream(from) << "one\r\ntwo aa\naaa\n";
    FileUtils::CopyFile(from, to);
    // A second copy has to replace the existing file. The first also had to create both folders
    // above it.
    FileUtils::CopyFile(from, to);
    // The line ends with \r\n in the file, and neither character is part of the result.
    EXPECT_EQ(FileUtils::GetFirstMatchLine(to, "one"), "one");
    EXPECT_EQ(FileUtils::GetFirstMatchLine(to, "three"), "");
    // Inserted text isn't searched again: the two letters of "aa" become four, and the call ends.
    EXPECT_TRUE(FileUtils::Replace(to, "a", "aa"));
    EXPECT_EQ(FileUtils::GetFirstMatchLine(to, "two"), "two aaaa");
    EXPECT_FALSE(FileUtils::Replace(to, "x", "y"));
    EXPECT_THROW(FileUtils::Replace(folder / "none", "x", "y"), std::system_error);
    EXPECT_THROW(FileUtils::CopyFile(folder / "none", to), std::system_error);

    PathUtils::CheckPath(folder / "a" / "b" / "file");
    EXPECT_TRUE(std::filesystem::is_directory(folder / "a" / "b"));
}
