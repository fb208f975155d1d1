// A version of the program that can't use what is stored: the next one finds his game whole.
#include "TestPlayer.h"
#include "data/records/ChristmasInfo.h"
#include "data/records/PlayerInfo.h"
#include "engine/data/Json.h"
#include "engine/storage/KeyValueStore.h"
#include "engine/storage/Storage.h"
#include "models/neighbours/IChristmas.h"
#include "models/neighbours/ITowns.h"
#include "models/neighbours/ITutorials.h"
#include "tutorial/TutorialModel.h"

namespace {
constexpr int Nobody = 1000000;

// Refuses whoever has so many gems.
struct Fault : ITowns {
    int gems = Nobody;
    void Rebind(std::vector<TownInfo>&) override {
        if (DataStatic::GetPlayerInfo()->gem >= gems) throw std::runtime_error("the program is at fault");
    }
};

class RefusedGameTest : public PlayerTest {
protected:
    void Begin(int refusedGems = Nobody) {
        Storage::Player().Restart();
        saves = GameSaveManager(nullptr, {});
        fault_.gems = refusedGems;
        Answer<ITowns>(&fault_);
        Start();
    }
    // Plays on to so many gems.
    void Play(int gems, int times = 50) {
        player().SetGem(gems);
        for (int i = 0; i < times; ++i) player().Save();
        Engine::Step(0.1);
    }
    bool IsTold() { return saves.IsOlderGame() || saves.IsGameLost(); }
    static void ForgetCount(const char* name) {
        Json text = *Json::Parse(*Storage::Player().Get(name)), old = Json::Object();
        for (const Json::Member& member : text.Members())
            if (member.Key != "saveCount") old.Set(member.Key, member.Value);
        Storage::Player().Set(name, old.ToText());
    }

private:
    Fault fault_;
};
}  // namespace

TEST_F(RefusedGameTest, IsWholeWhenTheProgramIsMended) {
    struct {
        const char* what;
        int sessions, refusedGems, gemsMeanwhile;
        bool isCounted;
    } const cases[] = {
        {"the one before works", 2, 200, 100, true},
        {"none works", 2, 100, 20, true},
        {"he had one session", 1, 100, 20, true},
        {"from before saves were counted", 2, 200, 100, false},
        {"one session, from before", 1, 100, 20, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Storage::Player().RemoveAll();
        Storage::Player().Flush();
        for (int session = 1; session <= c.sessions; ++session) Begin(), Play(100 * session);
        if (!c.isCounted)
            for (const char* name : {"PlayerInfo", "PlayerInfo/good"})
                if (Storage::Player().Has(name)) ForgetCount(name);
        Storage::Player().Flush();
        for (int start = 0; start < 4; ++start) {
            Begin(c.refusedGems);
            EXPECT_EQ(player().GetGem(), c.gemsMeanwhile + start);
            EXPECT_EQ(IsTold(), start == 0);
            Play(c.gemsMeanwhile + start + 1, 1);
            DataStatic::Init();  // and the power is cut before this frame is stored
        }
        Begin();
        EXPECT_EQ(player().GetGem(), 100 * c.sessions);
        EXPECT_FALSE(IsTold());
        Play(555);
        Begin();
        EXPECT_EQ(player().GetGem(), 555) << "he goes on from it";
    }
}

TEST_F(RefusedGameTest, StaysAsItIsWhereNothingCanBeUsed) {
    Begin();
    Play(100);
    Begin();
    Play(200);
    for (int start = 0; start < 4; ++start) {
        EXPECT_THROW(Begin(0), std::runtime_error);
        Engine::Step(0.1);
    }
    Begin();
    EXPECT_EQ(player().GetGem(), 200);
    EXPECT_FALSE(Storage::Player().Has("PlayerInfo/bad"));
}

TEST_F(RefusedGameTest, GivesWayToOneThatWasPlayedLonger) {
    Begin();
    Play(100);
    Begin();
    Play(200);
    Begin(200);
    Play(150, 60);
    Begin();
    EXPECT_EQ(player().GetGem(), 150);
}

// Who has lost his lessons, too, isn't taken for a new player, whose game begins anew.
TEST_F(RefusedGameTest, IsKnownToBePastTheFirstLessons) {
    Begin();
    Play(100);
    Begin(100);
    TutorialModel::Inst().SetFinishNewerTutorial(false);
    Engine::Step(0.1);
    Begin();
    EXPECT_EQ(player().GetGem(), 100);
    EXPECT_TRUE(TutorialModel::Inst().HasFinishNewerTutorial());
}

TEST_F(RefusedGameTest, AWorldBeginsAnewOnce) {
    struct : IChristmas {
        void Rebind(ChristmasInfo& record) override {
            if (record.voucher == 13) throw std::runtime_error("can't be used");
        }
    } village;
    Answer<IChristmas>(&village);
    Begin();
    for (auto [stored, found] : {std::pair{13, 0}, {4, 4}}) {
        player().Info().christmasInfo->voucher = stored;
        Play(100);
        Begin();
        EXPECT_EQ(player().Info().christmasInfo->voucher, found);
        EXPECT_EQ(player().GetGem(), 100);
    }
}
