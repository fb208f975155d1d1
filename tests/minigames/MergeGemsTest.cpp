// The gem board, without its panel: what comes onto it, what merges, and what it pays.
#include "../models/TestPlayer.h"
#include "data/records/PlayerInfo.h"
#include "engine/Log.h"
#include "minigames/mergegems/MergeGemSystem.h"

using G = GemType;
namespace {
struct Node : Tracked, IMergeGemNode {
    State state = State::None;
    int boxes = 0;
    void ChangeState(State now, int Num) override { state = now, boxes = Num; }
    void GetNewBox(int, int) override {}
};

struct MergeGemsTest : PlayerTest {
    void Begin(std::vector<G> slots = {}, int stock = 0) {
        Start();
        player().GetMergeGemsInfo().gemTypes = std::move(slots);
        player().GetMergeGemsInfo().maxLevelGemCount = stock;
        DataStatic::SaveAllData();
        Start();  // the game is opened again
        board().Initial();
        board().Register(&node);
    }
    MergeGemSystem& board() { return MergeGemSystem::Inst(); }
    void Merge(int from, int to) {
        board().SetStartIndex(from);
        board().SetExitIndex(to);
    }
    const std::vector<G>& slots() { return board().GetGemList(); }
    Node node;
};
}  // namespace

TEST_F(MergeGemsTest, ANewBoardIsEmptyAndAVideoFillsItWithBoxes) {
    Begin();
    EXPECT_EQ(slots(), std::vector<G>(6, G::None));
    board().ADAddGem(true);
    EXPECT_EQ(slots(), std::vector<G>(6, G::Box));
    EXPECT_EQ(node.state, IMergeGemNode::State::Exclaim);
    Engine::Run(20);
    EXPECT_EQ(board().Reward(), 0);  // boxes earn nothing, and start no counter
    EXPECT_EQ(board().GetGemSystemTimeCounter().CurrentTime(), 0);
    for (int i = 0; i < 6; ++i) board().OpenBox(i);
    EXPECT_EQ(slots(), std::vector<G>(6, G::GoldNugget));
    Merge(0, 1);
    EXPECT_EQ(slots()[0], G::None);
    EXPECT_EQ(slots()[1], G::GoldPile);
    EXPECT_EQ(board().GetPricePerMin(), 15 * (4 * 5 + 10));
}

TEST_F(MergeGemsTest, StoredBoardsOfAnyKindComeBackWhole) {
    struct { std::vector<G> stored; int stock; G best; size_t size; int boxes; } const cases[] = {
        {{G::Box, G::Box, G::Box, G::Box, G::Box, G::Box}, 0, G::None, 6, 1},
        {{G::YellowCrystal}, 0, G::YellowCrystal, 9, 2},
        {std::vector<G>(20, G::Ruby), 0, G::Ruby, 20, 2},
        {{G(99), G(-7), G::HeartOfFate}, 1, G::HeartOfFate, 16, 4},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.size);
        Begin(c.stored, c.stock);
        EXPECT_EQ(board().MaxGemType(), c.best);
        EXPECT_EQ(slots().size(), c.size);
        EXPECT_EQ(board().RandomMaxLv(), c.boxes);
        for (size_t i = 0; i < c.size; ++i) EXPECT_NE(board().GetGemTimeCounter(int(i)), nullptr);
        Engine::Run(5);
    }
    EXPECT_EQ(board().MaxLevelGemCount(), 2);  // the stored one joined the others
    EXPECT_EQ(slots(), std::vector<G>(16, G::None));
    EXPECT_GT(board().Reward(), 0);            // and they pay, though the board is empty
}

TEST_F(MergeGemsTest, PaysUntilTheCounterIsFullAndThenWaits) {
    Begin({G::GoldNugget, G::GoldNugget});
    EXPECT_EQ(board().GetPricePerMin(), 150);
    Engine::Run(155);
    BigInteger earned = board().Reward();
    EXPECT_NEAR(earned.ToInt(), 370, 10);  // 37 payouts of each, one more where its first came early
    EXPECT_EQ(node.state, IMergeGemNode::State::Reward);
    Engine::Run(60);
    EXPECT_EQ(board().Reward(), earned);
    BigInteger before = player().GetMoney();
    board().AddMoney(2);
    EXPECT_EQ(player().GetMoney(), before + earned * 2);
    EXPECT_EQ(board().Reward(), 0);
    Engine::Run(9);
    EXPECT_GT(board().Reward(), 0);
}

TEST_F(MergeGemsTest, OnlyEqualGemsBelowTheHighestMerge) {
    Begin({G::RainbowGem, G::RainbowGem, G::Box, G::Box, G::Ruby});
    Merge(2, 3);
    EXPECT_EQ(slots()[2], G::Box);
    Merge(0, -1);
    EXPECT_EQ(slots()[0], G::RainbowGem);
    Merge(0, 1);
    EXPECT_EQ(slots()[0], G::None);
    EXPECT_EQ(slots()[1], G::None);
    EXPECT_EQ(board().MaxLevelGemCount(), 1);
    EXPECT_EQ(board().MaxGemType(), G::HeartOfFate);
}

TEST_F(MergeGemsTest, AnExtraGemComesBeforeTheBoxes) {
    Begin({G::PlatinumAmethyst, G::Ruby, G::Ruby, G::Ruby, G::Ruby, G::Ruby, G::Ruby, G::Ruby, G::Ruby, G::Ruby, G::Ruby, G::Ruby});
    board().SpecialBox = true;
    board().ADAddGem(true);  // the offer's own call, then that of every video
    board().ADAddGem(true);
    EXPECT_EQ(std::vector<G>(slots().begin() + 12, slots().end()), (std::vector<G>{G::Ruby, G::Box, G::Box, G::Box}));
}

// A saved game from the cloud: its board takes the place of this one.
TEST_F(MergeGemsTest, FollowsTheRecordThatCounts) {
    Begin({G::Ruby, G::Ruby});
    Start();
    player().GetMergeGemsInfo().gemTypes = {G::Emerald, G::Emerald};
    Engine::Run(0.1);
    Merge(0, 1);
    EXPECT_EQ(player().GetMergeGemsInfo().gemTypes[1], G::CutEmerald);
}
