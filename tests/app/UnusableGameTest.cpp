// A version of the program that can't read the saved game says so and changes nothing, so that the next version can open it.
#include "GameTest.h"
#include "data/records/StoredRecord.h"
#include "engine/storage/RecordFile.h"
#include "engine/storage/SimulatedDisk.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"

namespace {
// Records are loaded in the order of their names. AheadInfo must come before PlayerInfo and SinceInfo after it, so that the test covers both a
// failure before the player's record is loaded and one after that.
struct AheadInfo {
    FIELDS()
    void InitDefault() {}
};
struct SinceInfo : AheadInfo {};
template <class T>
void Refuse(std::shared_ptr<T>) {
    throw std::runtime_error("the program is at fault");
}

class UnusableGameTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        for (int session = 0; session < 2; ++session) {
            Play();
            DataStatic::player()->SetGem(Gems + session, false);
            DataStatic::playerRecord()->SetLanguage(SystemLanguage::German);
            End();
        }
        Put("PlayerInfo/bad", R"({"gem":5})");  // a damaged record that an older version has set aside
    }
    void Begin() {
        settings.store = KeyValueStore::Open("", disk.Name());
        Start();
    }
    void Play() {
        Begin();
        RunUntil(InHarbour, 30);
    }
    void End() {
        game->Quit();
        game.reset();
        settings.store.reset();
    }
    void Put(const char* name, const char* text) { KeyValueStore::Open("", disk.Name())->Set(name, text); }
    std::string Stored() {
        std::string all;
        for (const auto& [name, record] : RecordFile("/records.db", false, disk.Name()).Read())
            all += fmt::format("{} {} {}\n", name, record.change, record.text ? *record.text : "");
        return all;
    }
    static constexpr int Gems = 777;
    SimulatedDisk disk;
};
}  // namespace

TEST_F(UnusableGameTest, StaysUnchangedUntilAVersionCanReadIt) {
    for (const char* damaged : {"", "SettingInfo", "RecordInfo", "PlayerInfo"})
        for (bool isLate : {false, true}) {
            SCOPED_TRACE(fmt::format("{} damaged, {}", damaged, isLate ? "late" : "early"));
            if (*damaged) Put(damaged, "{");
            const std::string before = Stored();
            std::optional<StoredRecord<AheadInfo>> early;
            std::optional<StoredRecord<SinceInfo>> late;
            if (isLate) late.emplace(&Refuse<SinceInfo>);
            else early.emplace(&Refuse<AheadInfo>);
            Begin();
            Engine::Run(6);
            GameObject* note = Scenes::Find("PreLoadingPanel/Failure");
            ASSERT_TRUE(note);
            EXPECT_TRUE(note->Find("Root/Reason")->Get<Text>()->GetText().starts_with("Diese Version von Tidemill kann dein Spiel nicht"));
            Engine::Pause();
            Engine::Resume(3600);
            Engine::Run(1);
            End();
            EXPECT_EQ(Stored(), before);
        }
    Play();
    EXPECT_EQ(DataStatic::player()->GetGem(), Gems) << "the newest record was damaged, so the one before it is loaded";
    End();
}

TEST_F(UnusableGameTest, DamageIsRepairedAndReportedByTheNextVersion) {
    bool isCut = true;
    for (int step = 0; isCut; ++step) {
        SCOPED_TRACE(fmt::format("the power went at step {}", step));
        Put("PlayerInfo", "{");
        {
            const StoredRecord<SinceInfo> fault(&Refuse<SinceInfo>);
            disk.CutAfter(step);
            Begin();
            Engine::Run(1);
            End();
            isCut = disk.IsCut();
            disk.PowerOn();
        }
        Play();
        EXPECT_EQ(DataStatic::player()->GetGem(), Gems);
        EXPECT_TRUE(Mgr::saveMgr()->IsOlderGame()) << "the version that opens the game reports the damage";
        End();
    }
}
