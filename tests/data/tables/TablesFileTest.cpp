/*
 * Checks which file the table loader takes: the one shipped in the content folder or the one in
 * the player's folder. The fixture writes the shipped files, the test adds the player's, and Load
 * starts a new manager each time. Tables and status are chosen separately, and a damaged player's
 * file gives way to the shipped one.
 */
#include "data/tables/StaticProtoDataManager.h"

#include <gtest/gtest.h>

#include "../../engine/storage/TemporaryFolder.h"
#include "data/tables/DataSources.h"
#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/data/Wire.h"

namespace {
// The number of fish rows tells which file was read: 9 for the shipped one, 5 for the player's.
std::string TablesWith(int fishes) {
    DataSources tables;
    tables.m_ChapterData.resize(1);
    tables.m_FishData.resize(size_t(fishes));
    return Wire::Write(tables);
}

class TablesFileTest : public testing::Test {
protected:
    TablesFileTest() {
        Log::SetQuiet(true);
        // Each entry leads from the folder and name that the game asks for to the file in content
        // with the bytes.
        Put("content/index", "tidemill content 1\nProtos\tDataSources.bytes\ttables\t0\t0\t0\t\nEmf\temfile.json\tstatus\t0\t0\t0\t\n");
        Put("content/tables", TablesWith(9));
        Put("content/status", R"({"status":"shipped"})");
    }
    ~TablesFileTest() override { Log::SetQuiet(false); }
    void Put(const std::string& file, const std::string& bytes) { Files(folder.path).Write(file, bytes); }
    // Number of seafood rows (-1 if no tables were loaded) and the status.
    std::pair<int, std::string> Load() {
        Assets::SetFolders(folder.path + "/content", folder.path + "/player");
        CFramework::StaticProtoDataManager manager;
        manager.Init();
        EXPECT_FALSE(manager.IsInited());
        // Init only starts the loading, which finishes while the engine runs.
        Engine::Run(0.2);
        return {manager.IsInited() ? int(manager.GetData()->m_FishData.size()) : -1, manager.GetEmfData() ? manager.GetEmfData()->status : "none"};
    }
    Context context;
    TemporaryFolder folder;
};
using Found = std::pair<int, std::string>;
}  // namespace

TEST_F(TablesFileTest, PrefersThePlayersFileUnlessItIsDamaged) {
    EXPECT_EQ(Load(), Found(9, "shipped"));
    Put("player/Protos/DataSources.bytes", TablesWith(5));
    EXPECT_EQ(Load(), Found(5, "shipped")) << "each file is replaced separately";
    Put("player/Emf/emfile.json", R"({"status":"his"})");
    EXPECT_EQ(Load(), Found(5, "his"));
    Put("player/Emf/emfile.json", "{");
    // A single missing byte is enough to make the tables unreadable.
    std::string half = TablesWith(5);
    half.pop_back();
    for (const std::string& damaged : {half, std::string()}) {
        Put("player/Protos/DataSources.bytes", damaged);
        EXPECT_EQ(Load(), Found(9, "shipped"));
    }
    EXPECT_FALSE(Log::Find("Protos/DataSources.bytes can't be read").empty());
    Put("content/tables", half);
    EXPECT_EQ(Load(), Found(-1, "shipped")) << "no tables are loaded if both files are damaged";
}
