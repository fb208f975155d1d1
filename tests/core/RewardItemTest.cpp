/*
 * Tests rewards that are written as text, in the form id_amount or id_amount_third. The text is
 * parsed into a RewardItem, which can change its amount, turn into a payment, or give the words
 * shown to the player. Rewards in minutes of income need an owner, set through
 * RewardItem::SetOwner, who knows the income per minute. The last tests cover the way back to text
 * and the names of the ids.
 */
#include "core/RewardItem.h"

#include <gtest/gtest.h>

#include "engine/Context.h"

namespace {
// Target type for GetPropInfo. extra stays -1 unless the overload with a third number was used,
// and amount is a BigInteger because 123456789012 fits neither an int nor, exactly, a float.
struct Payment {
    int id = 0, extra = -1;
    BigInteger amount;
    static Payment GetNew(int id, int num) { return {id, -1, num}; }
    static Payment GetNew(int id, BigInteger num) { return {id, -1, num}; }
    static Payment GetNew(int id, int num, int extra) { return {id, extra, num}; }
};
}  // namespace

TEST(RewardItem, ReadsRewardsFromTables) {
    // Fractions are rounded up: 2.5 gives 3, 0.2 gives 1 and -1.5 gives -1. A third number is kept
    // for ManagerSoul and NetFish but dropped for Gem, and -1 means there is none.
    struct { const char* text; ePropId id; int amount; int third; } cases[] = {
        {"1_30", ePropId::Money, 30, -1}, {"18_5_1003", ePropId::ManagerSoul, 5, 1003}, {"18_5", ePropId::ManagerSoul, 5, -1},
        {"3_5_9", ePropId::Gem, 5, -1}, {"7001_2.5_4", ePropId::NetFish, 3, 4}, {"3_0.2", ePropId::Gem, 1, -1}, {"3_-1.5", ePropId::Gem, -1, -1}};
    for (const auto& c : cases) {
        RewardItem reward = RewardItem::GetRewardItem(c.text);
        EXPECT_EQ(reward.GetPropId(), c.id) << c.text;
        EXPECT_EQ(reward.GetRewardIntAmount(), c.amount) << c.text;
        EXPECT_EQ(reward.GetThirdId(), c.third) << c.text;
    }
    Log::SetQuiet(true);
    // A missing amount or an unreadable number gives the default reward, not an exception.
    for (const char* text : {"", "5", "x_3", "3_x"}) EXPECT_EQ(RewardItem::GetRewardItem(text), RewardItem::Default()) << text;
    Log::SetQuiet(false);
}

TEST(RewardItem, UpdatesItsTextWhenTheAmountChanges) {
    RewardItem reward = RewardItem::GetRewardItem("3_5");
    // 5 * 1.5 = 7.5 is shown as 8. The later 6 fits both 8 - 2 and 5.5 rounded up.
    reward.ChangeRewardPlus(1.5f);
    EXPECT_EQ(reward.GetRewardAmountStr(), "8");
    reward.ChangeRewardAmount(-2);
    EXPECT_EQ(reward.GetRewardIntAmount(), 6);
}

TEST(RewardItem, PaysLargeAmountsExactly) {
    EXPECT_EQ(RewardItem::GetRewardItem("4001_123456789012").GetPropInfo<Payment>().amount, 123456789012);
    Payment card = RewardItem::GetRewardItem("18_5_1003").GetPropInfo<Payment>();
    EXPECT_EQ(card.amount, 5);
    EXPECT_EQ(card.extra, 1003);
}

TEST(RewardItem, ShowsMinutesOfIncomeAsCoins) {
    Context fresh;
    struct Player : Tracked, IRewardOwner {
        ManagerModel* manager = reinterpret_cast<ManagerModel*>(this);  // only compared, never used
        BigInteger GetAllMachineIncomePerMin() override { return 300; }
        BigInteger GetAllChristmasMachineIncomePerMin() override { return 70000; }
        ManagerModel* GetManagerById(int id) override { return id == 1003 ? manager : nullptr; }
    } player;
    RewardItem::SetOwner(&player);
    // 2 minutes at 300 coins are 600, but at least 1000 are shown. 5 minutes give 1500, which is
    // above that limit.
    EXPECT_EQ(RewardItem::GetRewardItem("1_2").GetRewardStr(), "1K");
    EXPECT_EQ(RewardItem::GetRewardItem("1_5").GetRewardStr(), "1.5K");
    // This id uses the Christmas income: half a minute of 70000.
    EXPECT_EQ(RewardItem::GetRewardItem("5001_0.5").GetRewardStr(), "35K");
    // Gems are a plain count, so they are neither multiplied nor shortened.
    EXPECT_EQ(RewardItem::GetRewardItem("3_1500").GetRewardStr(), "1500");

    Log::SetQuiet(true);
    ManagerModel* found = nullptr;
    EXPECT_TRUE(RewardItem::GetRewardItem("18_5_1003").GetManagerModel(found));
    EXPECT_EQ(found, player.manager);
    // The owner knows no manager 1004, and the reward after it names none.
    EXPECT_FALSE(RewardItem::GetRewardItem("18_5_1004").GetManagerModel(found));
    EXPECT_FALSE(RewardItem::GetRewardItem("18_5").GetManagerModel(found));
    Log::SetQuiet(false);
}

TEST(RewardItem, RoundsItsTextToTwoDigits) {
    EXPECT_EQ(RewardItem::GetRewardItem("18_5_1003").ToString(), "18_5_1003");
    EXPECT_EQ(RewardItem::GetRewardItem("3_1500").ToString(), "3_1.5E+03");
    // Both amounts are written as 1.2E+02, so the rewards count as equal.
    EXPECT_EQ(RewardItem::GetRewardItem("3_123"), RewardItem::GetRewardItem("3_120"));
    // Read the texts back, as saved rewards are.
    EXPECT_EQ(RewardItem::GetRewardItem(RewardItem::GetRewardItem("3_123").ToString()).GetRewardIntAmount(), 120);
    EXPECT_EQ(RewardItem::GetRewardItem(RewardItem::GetRewardItem("4001_1500").ToString()).GetBigIntegerRewardAmount(), 1500);
}

TEST(Kinds, GivesNamesToKindsOfRewards) {
    // The ids have gaps. A number between or outside the named ones, such as 24 or 9000, must give
    // an empty name.
    struct { int id; const char* name; } cases[] = {{1, "Money"}, {23, "SailingEventPoint"}, {24, ""}, {109, "Eel"}, {900, "SubscriptionDaily"}, {1011, "ConsistentlySpeedBuff"},
        {2002, "ShipLv2"}, {3007, "TownBattlePass"}, {4006, "AquariumBattlePass"}, {5008, "ChristmasPartner"}, {6008, "LegoLandBattlePass"}, {7006, "NetFishTicket"}, {0, ""}, {-1, ""}, {9000, ""}};
    for (const auto& c : cases) EXPECT_EQ(EnumName(ePropId(c.id)), c.name) << c.id;
}
