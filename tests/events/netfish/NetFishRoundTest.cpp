// The rewards of a round of net fishing, which must not be lost.
#include "events/netfish/NetFishRound.h"

#include "../../models/TestPlayer.h"
#include "data/records/PlayerInfo.h"
#include "events/netfish/NetFishModel.h"
#include "models/OwedRewards.h"
#include "models/interfaces/IPanels.h"
#include "shop/ShopModel.h"

struct NetFishRoundTest : PlayerTest {
    struct Chests : IPanels {
        int opened = 0;
        void OpenChest(ChestType) override { ++opened; }
    } chests;

    NetFishRoundTest() {
        SetService<IPanels>(&chests);
        Start(ShippedTables());
        NetFishModel::Inst().Initialize(player().Info().netFishInfo);
        player().GetMachineById(1)->SetUnlocked(true);
        income = player().GetAllMachineIncomePerMin();
        money = player().GetMoney();
        gems = player().GetGem();
        pearls = player().GetNetFishPearl();
    }
    std::string Gains() {
        BigInteger minutes = income > 0 ? (player().GetMoney() - money) / income : BigInteger(0);
        return fmt::format("{} min, {} gems, {} pearls, {} chests", minutes.ToString(), player().GetGem() - gems, player().GetNetFishPearl() - pearls, chests.opened);
    }
    BigInteger income, money;
    int gems = 0, pearls = 0;
};

TEST_F(NetFishRoundTest, PaysByItsScore) {
    NetFishRound first({{0, 9}, {1, 2}, {2, 1}});
    first.SaveAsOwed();
    EXPECT_EQ(first.score, 75);
    EXPECT_EQ(Gains(), "0 min, 0 gems, 0 pearls, 0 chests");
    first.PayRest();
    EXPECT_EQ(Gains(), "0 min, 0 gems, 9 pearls, 1 chests");
    EXPECT_FALSE(first.PayNext());
}

TEST_F(NetFishRoundTest, MultipliesScoreAndGemsWithAPartner) {
    ShopModel::Inst()->Info().hasNetFishPartner = true;
    NetFishRound round({{0, 9}, {1, 2}, {2, 1}});
    round.SaveAsOwed();
    EXPECT_EQ(round.score, 225);
    int points = 0;
    for (const NetFishRound::Mission& mission : round.missions) points += mission.score;
    EXPECT_EQ(points * round.partner, round.score);
    round.PayRest();
    EXPECT_EQ(Gains(), "0 min, 5 gems, 9 pearls, 2 chests");
}

TEST_F(NetFishRoundTest, AddsCaughtPearlsToThoseOfTheScore) {
    NetFishModel::Inst().UpgradePearlValueLv(10);
    ASSERT_FLOAT_EQ(NetFishModel::Inst().GetPearlValue(), 1.9f);
    NetFishRound round({{2, 3}, {1, 56}});
    round.SaveAsOwed();
    EXPECT_EQ(round.score, 605);
    round.PayRest();
    EXPECT_EQ(Gains(), "0 min, 3 gems, 60 pearls, 2 chests");
}

TEST_F(NetFishRoundTest, PaysOwedRewardsAtTheNextStart) {
    {
        NetFishRound round({{0, 30}, {1, 8}, {2, 6}, {3, 2}});
        round.SaveAsOwed();
        EXPECT_EQ(round.score, 480);
        EXPECT_TRUE(round.PayNext());
        EXPECT_EQ(Gains(), "0 min, 0 gems, 14 pearls, 0 chests");
    }
    OwedRewards::Pay();
    EXPECT_EQ(Gains(), "0 min, 3 gems, 14 pearls, 2 chests");
    OwedRewards::Pay();
    EXPECT_EQ(Gains(), "0 min, 3 gems, 14 pearls, 2 chests");

    NetFishRound({{0, 30}, {1, 8}, {2, 6}, {3, 2}}).SaveAsOwed();
    Start(ShippedTables());  // the game ended right after the round
    OwedRewards::Pay();
    EXPECT_EQ(Gains(), "0 min, 6 gems, 28 pearls, 4 chests");
}

// Tickets can cost money, so a round that a crash or a power cut ends must not cost one.
TEST_F(NetFishRoundTest, ReturnsTheTicketOfAnInterruptedRound) {
    NetFishModel& model = NetFishModel::Inst();
    player().SetNetFishTicket(2, false);
    auto restart = [&] { model.Initialize(player().Info().netFishInfo); };
    for (bool isCounted : {false, true}) {
        player().SetNetFishTicket(player().GetNetFishTicket() - 1, false);
        model.BeginRound();
        if (isCounted) NetFishRound({{0, 9}}).SaveAsOwed();
        restart();
        restart();
        EXPECT_EQ(player().GetNetFishTicket(), isCounted ? 1 : 2);
    }
}
