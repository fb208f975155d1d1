/*
 * Checks how records get to disk and back in two ways: as encrypted text, through GetData and
 * SetData, and as plain JSON, through WriteToPath and ReadFromPath. The encrypted way must still
 * read a text stored earlier, and must throw for each damaged one tried here. Each test works in
 * its own temporary folder.
 */
#include "data/records/IOHelper.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "../../engine/storage/TemporaryFolder.h"
#include "data/records/PlayerRecordInfo.h"
#include "engine/Context.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"

// {"vibrate":false,"sound":true,"bgm":false, ... "bgmAdjust":0.5, ...}, encrypted with the setting files.APP_SECRET.
static const char* const Stored =
    "/iVP2uk5xSQF5ARZbeX70IswSjh1MicbyQsO4GVHpfVtKSUIDuCmiV1d2bWmd1hFJ1IH0JOc5juVdxkhdmNotBbK6zA9mowOpiTqnRU/VOlcLibHCzFyAy4Pb6948GPwkclKdj3XGXcD"
    "3KVlOKD02U3m0Nh/TxcJYvHON0YWenI8+m9qSIElwFHE1m5NXlSE";

TEST(IOHelperTest, ReadsOldFilesAndRejectsDamagedOnes) {
    Context context;
    TemporaryFolder folder;
    std::filesystem::create_directories(folder.path + "/Settings");
    // The key comes from these build settings, so they must be in place before the first read. The
    // path is relative: the test has to run where the content folder is.
    std::filesystem::copy("content/settings/build.txt", folder.path + "/Settings/build");
    Assets::SetFolders("", folder.path);
    std::string file = folder.path + "/setting.sav";
    FileSteps::Replace(file, Stored);
    SettingInfo settings = IOHelper::GetData<SettingInfo>(file);
    EXPECT_TRUE(settings.sound);
    // 0.5 and 0.25 are exact as floats, so they can be compared directly after a trip through
    // text.
    EXPECT_EQ(settings.bgmAdjust, 0.5f);

    settings.soundAdjust = 0.25f;
    IOHelper::SetData(file, settings);
    EXPECT_EQ(IOHelper::GetData<SettingInfo>(file).soundAdjust, 0.25f);
    std::string good = *FileSteps::ReadWhole(file);
    EXPECT_EQ(good.find("sound"), std::string::npos);
    // Nothing at all, a text cut in half, a changed first character, and valid JSON that was never
    // encrypted.
    for (const std::string& bad : {std::string(), good.substr(0, good.size() / 2), "A" + good.substr(1), std::string(R"({"sound":true})")}) {
        FileSteps::Replace(file, bad);
        EXPECT_THROW(IOHelper::GetData<SettingInfo>(file), std::runtime_error) << bad;
    }
    // Here the JSON is well formed, but a text stands where a bool belongs.
    IOHelper::Write(file, R"({"sound":"loud"})");
    EXPECT_THROW(IOHelper::GetData<SettingInfo>(file), std::runtime_error);
    EXPECT_THROW(IOHelper::GetData<SettingInfo>(folder.path + "/none"), std::runtime_error);
    EXPECT_THROW(IOHelper::md5file(folder.path + "/none"), std::runtime_error);
}

TEST(IOHelperTest, WritesPlainRecordsAsJson) {
    Context context;
    Log::SetQuiet(true);
    TemporaryFolder folder;
    std::string file = folder.path + "/setting.json";
    SettingInfo settings;
    settings.soundAdjust = 0.25f;
    IOHelper::WriteToPath(file, settings);
    std::string bytes = IOHelper::ReadFromPath(file);
    EXPECT_NE(bytes.find("\"soundAdjust\":0.25"), std::string::npos) << bytes;
    EXPECT_EQ(IOHelper::GetDataFromByte<SettingInfo>(bytes).soundAdjust, 0.25f);
    EXPECT_THROW(IOHelper::GetDataFromByte<SettingInfo>(bytes.substr(0, 9)), std::runtime_error);
    EXPECT_THROW(IOHelper::ReadFromPath(folder.path + "/none"), std::runtime_error);
    // Unlike a failed read, a failed write doesn't throw; it leaves one message in the log.
    IOHelper::WriteToPath(folder.path + "/none/setting.json", settings);
    EXPECT_EQ(Log::Find("Failed to write to file: ").size(), 1u);
    Log::SetQuiet(false);
}

TEST(IOHelperTest, KeepsAnExistingBundle) {
    TemporaryFolder folder;
    std::string file = folder.path + "/new/deep/crabs.ab";
    // The first call also has to create both folders; the second finds the file and leaves it
    // alone.
    for (const char* bytes : {"crabs", "shells"}) IOHelper::CreateAssetBundle(file, bytes);
    EXPECT_EQ(IOHelper::ReadFromPath(file), "crabs");
}
