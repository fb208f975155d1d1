/*
 * Checks that progress survives missing fields, damaged texts and power cuts. Records are stored
 * as JSON under the name of their type; the save manager loads and saves them, and the store
 * writes its changes to disk when it is flushed. Beside a record, the store can hold the last good
 * text, under the name with /good, and a refused one, under the name with /bad. Several tests put
 * texts straight into the store, as older or broken saves would have them, and load them through
 * the manager.
 */
#include "data/records/ChristmasInfo.h"
#include "data/records/LegoLandInfo.h"
#include "data/records/PlayerInfo.h"
#include "data/records/SaveManager.h"

#include <gtest/gtest.h>

#include "../WorldTables.h"
#include "data/records/PlayerRecordInfo.h"
#include "data/tables/DicStatic.h"
#include "engine/Context.h"
#include "engine/numbers/Random.h"
#include "engine/storage/KeyValueStore.h"
#include "engine/storage/SimulatedDisk.h"
#include "engine/storage/Storage.h"

namespace {
// Numbers, text and list differ between the constructor and InitDefault, so a test can tell which
// of the two filled a gap.
struct Sample {
    int byConstructor = 1, byDefault = 0;
    std::string text;
    std::vector<int> list;
    PropInfo nested;
    FIELDS(byConstructor, byDefault, text, list, nested)
    void InitDefault() {
        byConstructor = 10;
        byDefault = 5;
        text = "start";
        list = {1, 2, 3};
        nested = PropInfo::GetNew(3, 20);
    }
};

class Saves : public testing::Test {
protected:
    Saves() {
        Log::SetQuiet(true);
        DicStatic::Init(WorldTables());
    }
    ~Saves() override { Log::SetQuiet(false); }
    void Put(const char* name, std::string text) { Storage::Player().Set(name, std::move(text)); }
    // Writes the store's changes and opens the store again, like a restart of the game.
    void Restart() {
        Storage::Player().Flush();
        Storage::Player().Restart();
    }

    // Declared first, so that it exists before the save manager and outlives it.
    Context context;
    CFramework::SaveManager saves{nullptr, {}};
};
}  // namespace

TEST_F(Saves, LoadNewIncompleteAndCompleteRecords) {
    EXPECT_EQ(saves.Load<Sample>().text, "start");
    EXPECT_TRUE(saves.IsExist<Sample>()) << "a new record is saved";

    // A null text counts as missing, and the unknown field gone is ignored.
    Put("Sample", R"({"list":[],"text":null,"gone":[1]})");
    Sample lacking = saves.Load<Sample>();
    EXPECT_EQ(lacking.byConstructor, 1) << "missing numbers have the constructor's value";
    EXPECT_EQ(lacking.byDefault, 0);
    EXPECT_EQ(lacking.text, "start") << "missing texts have the start value";
    EXPECT_EQ(lacking.list, (std::vector<int>{1, 2, 3})) << "empty lists have the start value";
    EXPECT_EQ(lacking.nested.PropNum, 20);

    Put("Sample", R"({"byDefault":7,"text":"","list":[9],"nested":{"PropId":4}})");
    Sample stored = saves.Load<Sample>();
    EXPECT_EQ(stored.byDefault, 7);
    EXPECT_EQ(stored.text, "");
    EXPECT_EQ(stored.list, std::vector<int>{9});
    EXPECT_EQ(stored.nested.PropId, 4);
    EXPECT_EQ(stored.nested.Multiple, 0) << "nested records are copied whole, without start values";
}

TEST_F(Saves, CompleteTheRecordsOfOlderGames) {
    Put("PlayerInfo", R"({"chapters":[{"id":-1,"isUnlocked":true}],"christmasInfo":{"money":"7"},"legoLandInfo":{"resetEvent":false}})");
    Put("SettingInfo", R"({"sound":true})");
    PlayerInfo player = saves.Load<PlayerInfo>();
    // A new player starts with 20 gems, but a number missing in a stored record doesn't get the
    // start value.
    EXPECT_EQ(player.gem, 0);
    EXPECT_EQ(player.CPoints, "0");
    EXPECT_EQ(player.managers.size(), 103u);
    // The stored list isn't empty, so it keeps its single chapter, while the missing managers are
    // filled in.
    ASSERT_EQ(player.chapters.size(), 1u);
    EXPECT_EQ(player.chapters[0].FixedBoxNum, -1);
    EXPECT_TRUE(player.christmasInfo->resetEvent) << "a record without the flag will be reset";
    EXPECT_FALSE(player.legoLandInfo->resetEvent);
    EXPECT_EQ(saves.Load<SettingInfo>().soundAdjust, 1);
}

TEST_F(Saves, ReplaceADamagedRecordWithTheLastGoodOne) {
    Sample record = saves.Load<Sample>();
    record.byDefault = 111;
    saves.Save(record);
    Restart();
    record = saves.Load<Sample>();  // the next save keeps this loaded text as the last good one
    record.byDefault = 222;
    saves.Save(record);
    Restart();
    // Each text fails in its own way: empty, null, cut off, or with a text for a number. All must
    // lead back to 111, because 222 was only in the text that is overwritten here.
    for (const char* bad : {"", "null", "{\"byDefault\":222", R"({"byDefault":"many"})"}) {
        Put("Sample", bad);
        Restart();
        EXPECT_EQ(saves.Load<Sample>().byDefault, 111) << bad;
        EXPECT_EQ(Storage::Player().Get("Sample/bad"), bad) << "the damaged text is kept";
    }
    Put("Sample/good", "{");
    Put("Sample", "{{");
    Restart();
    EXPECT_EQ(saves.Load<Sample>().byDefault, 5) << "without a good record, the start values are used";
    EXPECT_TRUE(saves.IsExist<Sample>());
    saves.Save(record);
    Restart();
    EXPECT_EQ(saves.Load<Sample>().byDefault, 222) << "the game can be saved again";
}

// The power fails at any step of a save. Changes that aren't flushed yet may be lost.
TEST_F(Saves, KeepProgressAfterAPowerCut) {
    Random random(3);
    int cutShort = 0;
    for (int series = 0; series < 5; ++series) {
        SimulatedDisk disk(uint32_t(series + 1));
        int reported = 20;  // gems of a new player
        for (int round = 0; round < 100; ++round) {
            Storage::Use(KeyValueStore::Open("", disk.Name()));
            PlayerInfo player = saves.Load<PlayerInfo>();
            SettingInfo settings = saves.Load<SettingInfo>();
            // A flush that was cut off may still have reached the disk, so there can be more gems
            // than reported, but never fewer.
            ASSERT_GE(player.gem, reported) << "series " << series << ", round " << round;
            ASSERT_EQ(player.chapters.size(), 7u);
            ASSERT_EQ(settings.soundAdjust, player.gem > 20 ? float(player.gem) : 1) << "records of one frame are saved together";
            // What was just loaded is on the disk, so no later cut may take it away.
            reported = player.gem;
            disk.CutAfter(random.Range(0, 60));
            while (!disk.IsCut()) {
                ++player.gem;
                settings.soundAdjust = float(player.gem);
                saves.Save(player);
                saves.Save(settings);
                // Only a successful flush is a promise. A gem whose flush failed may be there
                // after the restart or not.
                if (Storage::Player().Flush()) reported = player.gem;
            }
            cutShort += player.gem > reported;
            Storage::Use(nullptr);
            disk.PowerOn();
        }
    }
    // Makes sure that enough of the 500 rounds ended with an unfinished save; otherwise the checks
    // above would prove little.
    EXPECT_GT(cutShort, 50);
}

TEST_F(Saves, ReadOrReplaceDamagedPlayers) {
    PlayerInfo player = saves.Load<PlayerInfo>();
    PlaySixWeeks(player);
    std::string good = JsonFields::Write(player);
    Random random(9);
    int refused = 0;
    for (int round = 0; round < 300; ++round) {
        std::string text = good;
        // Overwrites one to three random places. The index stays inside the text because Range
        // leaves out its upper end.
        for (int i = random.Range(1, 4); i > 0; --i) text[size_t(random.Range(0, int(text.size())))] = char(random.Range(0, 256));
        if (round % 10 == 0) text.resize(size_t(random.Range(0, int(text.size()))));
        // Both texts are set again in each round, because loading may have replaced them.
        Put("PlayerInfo/good", good);
        Put("PlayerInfo", text);
        PlayerInfo read = saves.Load<PlayerInfo>();
        // When a text is refused, the good one takes its place in the store. Random bytes that
        // happen to equal the old ones count as refused too, but then the record is the same
        // anyway.
        bool wasRefused = Storage::Player().Get("PlayerInfo") == good;
        refused += wasRefused;
        // An accepted text may hold changed values; for those it is enough that loading gets
        // through.
        ASSERT_TRUE(!wasRefused || JsonFields::Write(read) == good) << "round " << round;
    }
    EXPECT_GT(refused, 100);
}

TEST_F(Saves, KeepSingleValuesByName) {
    GameSaveManager manager(nullptr, {});
    manager.Init();
    manager.SetRecord("a", "1");
    manager.SetRecord("a", "2");
    manager.SetRecord(eRecord::Inited, "yes");
    EXPECT_EQ(Storage::Player().Get("RecordInfo"), R"({"datas":[{"m_key":"a","m_value":"2"},{"m_key":"Inited","m_value":"yes"}]})");
    manager.DeleteKey("a");
    EXPECT_FALSE(manager.HasRecord("a"));
    // A second manager starts from the stored text, where the removed key is still present.
    GameSaveManager next(nullptr, {});
    next.Init();
    EXPECT_TRUE(next.HasRecord("a")) << "a removal is saved only with the next value";
    EXPECT_EQ(next.GetValue("never"), "");
    EXPECT_TRUE(next.HasRecord("Inited"));
}
