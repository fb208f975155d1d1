#include "engine/assets/ContentIndex.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace fs = std::filesystem;

class ContentIndexTest : public testing::Test {
protected:
    void SetUp() override {
        fs::create_directories(folder);
        Log::SetQuiet(true);
        Log::Clear();
    }
    void TearDown() override {
        Log::SetQuiet(false);
        fs::remove_all(folder);
    }
    void Write(std::string_view text) { std::ofstream(folder / "index", std::ios::binary) << text; }

    fs::path folder = fs::temp_directory_path() / fmt::format("tidemill-index-{}", getpid());
    ContentIndex index;
};

TEST_F(ContentIndexTest, RefusesAndLogsNamesOutsideTheFolder) {
    Write("tidemill content 1\n"
          "Texture\t../key\t../key\t1\t1\t0\t\n"
          "Texture\tcoin\tTexture/coin.webp\t48\t48\t0\t\n");
    ASSERT_TRUE(index.Load(folder));
    EXPECT_EQ(Log::Find("outside").size(), 1u);
    Log::Clear();
    std::vector<std::string> hostile{"../coin", "../other/coin", "/etc/passwd", "a/../../coin", "..", "", "./..", std::string("coin\0", 5)};
    for (const std::string& name : hostile) EXPECT_EQ(index.Find("Texture", name), nullptr) << name;
    EXPECT_EQ(Log::Find("outside the content folder").size(), hostile.size());
    // Unknown names within the folder aren't logged.
    EXPECT_FALSE(index.Exists("Texture", "Map/..hidden"));
    EXPECT_EQ(Log::Find("outside the content folder").size(), hostile.size());
    EXPECT_TRUE(index.Exists("Texture", "coin"));
}

TEST_F(ContentIndexTest, ListsAssetsOfOneKindOnly) {
    Write("tidemill content 1\nUI\tMain\tc\t0\t0\t0\t\nText\tUI\ta\t0\t0\t0\t\nUIX\tMain\tb\t0\t0\t0\t\nUI\tBag\td\t0\t0\t0\t\n");
    ASSERT_TRUE(index.Load(folder));
    auto list = index.List("UI");
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list[0].name, "Bag");
    EXPECT_EQ(list[1].file, "c");
    EXPECT_TRUE(index.List("U").empty());
}

TEST_F(ContentIndexTest, SurvivesDamagedIndexFiles) {
    EXPECT_FALSE(index.Load(folder));
    Write("<html>");
    EXPECT_FALSE(index.Load(folder));
    EXPECT_TRUE(index.List("UI").empty());
    Write("tidemill content 1\nUI\tMain\nUI\n\n\t\t\t\t\t\t\t\t\nAudio\tsea\tAudio/sea.ogg\t0\t0\tlong");
    EXPECT_TRUE(index.Load(folder));
    ASSERT_TRUE(index.Exists("Audio", "sea"));
    EXPECT_EQ(index.Find("Audio", "sea")->seconds, 0);
    Write("tidemill content 1 99\nAudio\tsea\tAudio/sea.ogg\t0\t0\t1\nLocalization\ten\tLocalization/en.txt\t9\t0\t0\t\n");
    EXPECT_FALSE(index.Load(folder)) << "an incomplete index is refused";
    EXPECT_FALSE(index.Exists("Audio", "sea"));
    EXPECT_TRUE(index.Exists("Localization", "en")) << "the texts stay, so that players can read what is wrong";
}
