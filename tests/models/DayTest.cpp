// Temporary bonuses, missions, the new day, achievements, and the player's record: counters, purchases, tokens and notifications.
#include "TestPlayer.h"
#include "Witness.h"
#include "data/records/BuffInfo.h"
#include "engine/time/Clock.h"
#include "engine/time/RealTime.h"
#include "models/interfaces/IDeviceServices.h"
#include "models/interfaces/IShop.h"

using Lines = std::vector<std::string>;

TEST_F(PlayerTest, VideosAreCountedWhileABonusLasts) {
    Start();
    auto add = [&](BuffType type) { player().AddBuff(BuffInfo::GetNew(type, 60), true); };
    // The third video in a row brings the count back to -1, which means that no count is running,
    // so the fourth one starts from 0 again.
    for (int times : {0, 1, -1, 0}) {
        add(BuffType::Accel);
        EXPECT_EQ(player().ReturnBuffTimes(BuffType::Accel), times);
    }
    EXPECT_EQ(player().GetAnimSpeed(), 2);
    EXPECT_FALSE(player().HasIncomBuff());
    add(BuffType::Double);
    EXPECT_TRUE(player().HasAccBuff() && player().HasIncomBuff());
    // Four bonuses for speed and one for income leave two entries, because a repeated bonus
    // doesn't get an entry of its own.
    EXPECT_EQ(player().GetBuffInfos().size(), 2u) << "one bonus of each type";
    // No time has passed since the first bonus, and all are over after 61 seconds: four times 60
    // seconds don't add up to 240.
    Engine::Run(61);
    EXPECT_EQ(player().GetAnimSpeed(), 1);
    EXPECT_EQ(player().ReturnBuffTimes(BuffType::Accel), -1) << "counting starts again after the bonus has ended";
    add(BuffType::Accel);
    EXPECT_EQ(player().ReturnBuffTimes(BuffType::Accel), 0);
}

TEST_F(PlayerTest, MissionsKeepTheirProgressAndFirstDate) {
    Start();
    Witness witness;
    witness.Listen(Events::UpdateMission, "missions");
    player().GetNowMissionInfos() = {{7, 0, false}, {8, 1, false}};
    player().UpdateMissionInfo(8, 5, true);
    // Mission 9 isn't in the list, so its update changes nothing and isn't reported. That is why
    // the event is heard once for two calls.
    player().UpdateMissionInfo(9, 5, true);
    EXPECT_EQ(witness.Heard(), Lines{"missions"});
    EXPECT_EQ(player().GetNowMissionInfos()[1].Value, 5);
    EXPECT_TRUE(player().GetNowMissionInfos()[1].IsGet);

    Clock::SetUtc(DateTime(2026, 3, 1, 12, 0));
    // The first question about a mission stores the present time as its opening date. Later
    // questions are measured against that date and don't move it.
    EXPECT_TRUE(player().CanAddMissionTrackInfo(7));
    Clock::SetUtc(DateTime(2026, 3, 4, 12, 0));
    EXPECT_FALSE(player().CanAddMissionTrackInfo(7));
    EXPECT_EQ(player().GetMissionOpenTime(7), DateTime(2026, 3, 1, 12, 0));
    // Nobody has asked about mission 8 before, so it opens now, while mission 7 keeps the date
    // from three days ago.
    EXPECT_EQ(player().GetMissionOpenTime(8), DateTime(2026, 3, 4, 12, 0));
}

TEST_F(PlayerTest, ANewDayStartsOnceAtMidnight) {
    Start();
    struct : IShop {
        int days = 0, offers = 0;
        void RefreshDaily() override { ++days; }
        void ChangeDiscountedType(int, bool) override { ++offers; }
    } shop;
    SetService<IShop>(&shop);
    // The cases are one minute across New Year, almost a full day without a midnight, half a day
    // across midnight, and a clock that was set back by a day. The last one must not start a new
    // day.
    struct {
        DateTime last, now;
        bool isNew;
    } cases[] = {
        {DateTime(2026, 12, 31, 23, 59), DateTime(2027, 1, 1, 0, 0), true}, {DateTime(2026, 3, 10, 0, 1), DateTime(2026, 3, 10, 23, 59), false},
        {DateTime(2026, 3, 10, 12, 0), DateTime(2026, 3, 11, 0, 1), true},  {DateTime(2026, 3, 10, 12, 0), DateTime(2026, 3, 9, 12, 0), false},
    };
    for (auto& c : cases) {
        // These checks make c.last the player's last day, even if the case before ended later, as
        // the first one does in 2027. Their own refreshes are wiped out below, where the counters
        // are cleared.
        for (const DateTime& before : {DateTime(2000, 1, 1), c.last}) {
            Clock::SetUtc(before);
            player().CheckRefreshDailyTask();
        }
        Clock::SetUtc(c.now);
        // With 0 boxes, the refill to 3 by a new day can be told from a number that nobody
        // touched.
        player().GetCurrentNormalChapter()->GetChapterInfo().FixedBoxNum = 0;
        shop.days = shop.offers = 0;
        // The second check at the same time must do nothing. So each counter ends at 0 or 1 and
        // can be compared with the bool directly.
        for (int i = 0; i < 2; ++i) player().CheckRefreshDailyTask();
        EXPECT_EQ(shop.days, c.isNew) << c.now.ToText();
        EXPECT_EQ(shop.offers, c.isNew) << "the discounted offer changes with the day";
        EXPECT_EQ(player().GetCurrentNormalChapter()->GetFixedBoxNum(), c.isNew ? 3 : 0);
    }
}

TEST_F(PlayerTest, ANewDayStartsAtLocalMidnightAfterSummerTimeBeginsOrEnds) {
    Start();
    struct : IShop {
        std::vector<std::string> days;  // when each day began, in UTC
        void RefreshDaily() override { days.push_back(Clock::UtcNow().ToText()); }
    } shop;
    SetService<IShop>(&shop);
    // The rule puts local time one hour ahead of UTC in winter and two hours in summer, from the
    // last Sunday in March to the last Sunday in October.
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    // In 2026 the clocks change on 29 March and 25 October. Local midnight moves from 23:00 to
    // 22:00 UTC in spring and back in autumn, so the day between the two entries has 23 or 25
    // hours.
    for (const auto& [noon, days] : {std::pair{DateTime(2026, 3, 28, 12), Lines{"2026-03-28 23:00:00", "2026-03-29 22:00:00"}},
                                     std::pair{DateTime(2026, 10, 24, 12), Lines{"2026-10-24 22:00:00", "2026-10-25 23:00:00"}}}) {
        Clock::SetUtc(noon);
        player().CheckRefreshDailyTask();
        // The check at noon may have started a day of its own, which doesn't belong to the
        // expected list.
        shop.days.clear();
        // From noon, 48 steps of one hour pass exactly two local midnights.
        for (int hours = 0; hours < 48; ++hours) {
            Clock::PushCalendar(3600);
            Clock::SetZone(MinutesEastOfUtc(Clock::UtcNow().ToUnix()));  // the main loop does this in each frame
            player().CheckRefreshDailyTask();
        }
        EXPECT_EQ(shop.days, days);
    }
    // The variable belongs to the whole process and would otherwise change the local time of later
    // tests.
    unsetenv("TZ");
}

TEST_F(PlayerTest, AchievementsAreReportedOnce) {
    auto tables = Tables();
    int id = 0;
    auto achievement = [&](AchievementType type, int target, int key = 0) {
        // Values in braces are evaluated from left to right, so the name uses the number that ++id
        // has just given: the first entry gets id 1 and the name a1.
        tables->m_AchievementData.push_back({++id, "", fmt::format("a{}", id), int(type), target, key});
    };
    achievement(AchievementType::CompleteOrder, 50);
    achievement(AchievementType::UpGrade, 100, int(eMachineType::Scallop));
    achievement(AchievementType::GetManager, 2);
    achievement(AchievementType::ConsumeProduct, 10);
    achievement(AchievementType::Chapter, 0);
    achievement(AchievementType::Market, 1);
    achievement(AchievementType::PlayActivity, 4);
    Start(tables);

    // An entry of the games service that remembers its progress and answers at once. All entries
    // write to one shared text, which therefore shows the order of reports across them.
    struct Entry : IServiceAchievement {
        std::string id, *reported;
        double percent = 0;
        std::string Id() override { return id; }
        double PercentCompleted() override { return percent; }
        bool Completed() override { return percent >= 100; }
        void ReportProgress(double value, std::function<void(bool)> callback) override {
            percent = value;
            *reported += id + " ";
            callback(true);
        }
    };
    std::string reported;
    std::vector<std::shared_ptr<IServiceAchievement>> all;
    // The unknown entry matches no row of the table and shifts those after it, so entries have to
    // be found by name and not by position.
    for (const char* name : {"a1", "unknown", "a2", "a3", "a4", "a5", "a6", "a7"}) {
        auto entry = std::make_shared<Entry>();
        entry->id = name;
        entry->reported = &reported;
        all.push_back(entry);
    }
    PlayerRecordModel& record = *DataStatic::playerRecord();
    // Returns the reports since the last call and empties the text, so each expectation sees only
    // its own step.
    auto tell = [&] { return std::exchange(reported, ""); };
    record.SetOrderFinishedNum(60);
    EXPECT_EQ(tell(), "") << "nothing is reported without the games service";
    player().UpdateAchievements(all);
    record.SetOrderFinishedNum(49);
    EXPECT_EQ(tell(), "");
    // The target of 50 is reported when it is reached; 51 doesn't report it again.
    for (int orders : {50, 51}) record.SetOrderFinishedNum(orders);
    EXPECT_EQ(tell(), "a1 ");
    // The achievement counts only scallop machines. Machine 1 is of another type, so its level 100
    // has no effect, but that of machine 5 has.
    machine(1).SetIncomeLv(100);
    EXPECT_EQ(tell(), "");
    machine(5).SetIncomeLv(100);
    EXPECT_EQ(tell(), "a2 ");
    // The numbers are added up, and -3 must not lower the sum: 4 + 6 reaches the target of 10,
    // whereas 4 - 3 + 6 + 1 would stop at 8.
    for (int n : {4, -3, 6, 1}) record.SetSellFoodNum(n);
    EXPECT_EQ(tell(), "a4 ");
    for (int manager : {1, 2, 3}) player().GetManagerById(manager)->SetUsedCardNum(1);
    EXPECT_EQ(tell(), "a3 ");
    player().ChangeChapter();
    player().OnWorldReady();
    EXPECT_TRUE(record.GetCheckAchievement()) << "achievements haven't been checked yet";
    player().CheckAchievements();
    EXPECT_EQ(tell(), "a5 ") << "only the chapter's achievement is reached";
    EXPECT_FALSE(record.GetCheckAchievement());
    Log::Clear();
    // Progress below 100 percent is passed on as well. The log was cleared before, so the one line
    // found comes from this call.
    player().CheckAchievement(6, 40);
    EXPECT_EQ(tell(), "a6 ");
    EXPECT_EQ(Log::Find("[True] a6 /AchievementID =a6 PercentCompleted = 40% ").size(), 1u);
}

TEST_F(PlayerTest, MilestonesAreReportedToAnalytics) {
    Start();
    Witness witness;
    Clock::SetUtc(DateTime(2026, 5, 1, 12, 0));
    // The installation lies three days and one hour back, which gives the D3 in the names of the
    // video milestones below.
    DataStatic::GetRecordInfo()->installGameDate = "2026-04-28 11:00:00";
    PlayerRecordModel& record = *DataStatic::playerRecord();
    // The number is the new total and not an addition. 7 is no milestone, 10 is one.
    for (int n : {7, 10}) record.SetOrderFinishedNum(n);
    for (int i = 0; i < 5; ++i) record.GemCombine();
    // Only a new highest level is reported, so the second 3 and the 2 stay silent.
    for (int level : {3, 3, 2}) record.GemMaxLevel(level);
    EXPECT_EQ(witness.Heard(), (Lines{"LVL_Complete_Order_10", "LVL_MergeGem_Times_1", "LVL_MergeGem_Times_5", "LVL_MergeGem_MaxLv_3"}));
    for (const char* code : {"GIFT", "GIFT"}) record.AddUsedGiftCodes(code);
    EXPECT_EQ(witness.Heard(), Lines{"gift_exchange {\"gift_code\":\"gift_code_GIFT\"}"});

    DataStatic::GetRecordInfo()->lastWatchADTime = "2026-05-01 11:00:00";
    // Of 20 videos the 5th, 10th and 15th are reported, and the 20th no longer is.
    for (int i = 0; i < 20; ++i) record.RecordWatchRewardAD();
    EXPECT_EQ(witness.Heard(), (Lines{"RV_D3_5", "RV_D3_10", "RV_D3_15"}));
    // A pause of 47 hours continues the count with 20 + 1 = 21, although the date has changed. A
    // pause of 48 hours starts it again at 1.
    for (auto [hours, count] : {std::pair{47, 21}, {48, 1}}) {
        Clock::PushCalendar(hours * 3600);
        record.RecordWatchRewardAD();
        EXPECT_EQ(DataStatic::GetRecordInfo()->watchVideoNumToday, count);
    }
}

TEST_F(PlayerTest, ThePurchaseOfAnOfferSelectsTheNextOne) {
    Start();
    struct : IShop {
        int offer = 0;
        bool noAds = false, manager = false;
        bool HasNoad() override { return noAds; }
        bool HasOfflineManager() override { return manager; }
        int DiscountedType() override { return offer; }
        bool IsDiscountedProduct(const std::string& productId) override { return productId == fmt::format("product{}", offer); }
        void ChangeDiscountedType(int next, bool) override { offer = next; }
    } shop;
    SetService<IShop>(&shop);
    // Offers go from 0 to 4 and then back to 0, but one that the player already owns is skipped:
    // without ads, 0 leads to 2, and with the offline manager, 3 leads to 0. In the last case a
    // product is bought that isn't on offer, so offer 4 stays.
    struct {
        int offer;
        const char* bought;
        bool noAds, manager;
        int next;
    } cases[] = {{0, "product0", false, false, 1}, {0, "product0", true, false, 2}, {1, "product1", false, false, 2}, {2, "product2", false, false, 3},
                 {3, "product3", false, false, 4}, {3, "product3", false, true, 0}, {4, "product4", false, false, 0}, {4, "product1", false, false, 4}};
    for (auto& c : cases) {
        shop.offer = c.offer;
        shop.noAds = c.noAds;
        shop.manager = c.manager;
        // Cleared for each case, as a purchase before may have set it. It must end up set exactly
        // when the offer has moved on.
        AppStatic().isBuyDiscounted = false;
        DataStatic::playerRecord()->AddIapTimes(c.bought);
        EXPECT_EQ(shop.offer, c.next) << c.bought;
        EXPECT_EQ(AppStatic().isBuyDiscounted, c.next != c.offer);
    }
}

TEST_F(PlayerTest, TheRecordIgnoresInvalidTokensAndAsksForNotificationsOnce) {
    Start();
    PlayerRecordModel& record = *DataStatic::playerRecord();
    record.UpdateAdjustToken(R"({"first":"abc","":"x","second":"def"})");
    // None of these texts contains a token, so the earlier ones must survive, even after the valid
    // but empty object.
    for (const char* text : {"", "  ", "{}", "[1]", "{broken"}) record.UpdateAdjustToken(text);
    EXPECT_EQ(record.GetAdjustToken("first"), "abc");
    // A valid text replaces the whole set and isn't merged into it: the first token is gone and
    // reads as an empty string below.
    record.UpdateAdjustToken(R"({"third":"ghi"})");
    EXPECT_EQ(record.GetAdjustToken("first") + record.GetAdjustToken("third"), "ghi");

    struct : IDeviceServices {
        bool isAllowed = false;
        bool HasNotificationPermission() override { return isAllowed; }
    } phone;
    SetService<IDeviceServices>(&phone);
    // Android asks the user for permission to notify from API level 33 on, so 32 and 33 are the
    // two sides of the limit.
    AppStatic().DeviceAndroidVersion = 32;
    EXPECT_FALSE(record.GetCanNotification(1)) << "older phones need no permission";
    AppStatic().DeviceAndroidVersion = 33;
    phone.isAllowed = true;
    EXPECT_FALSE(record.GetCanNotification(1));
    phone.isAllowed = false;
    EXPECT_TRUE(record.GetCanNotification(1));
    // The question before was answered with true and counts as asked, so the same one now gives
    // false.
    EXPECT_FALSE(record.GetCanNotification(1));
    record.SetHasNotification();
    EXPECT_FALSE(record.GetCanNotification(2));

    DataStatic::GetRecordInfo()->lastLeaveGameDate = "yesterday";
    EXPECT_EQ(record.GetOfflineMins(), 0);
    DataStatic::GetRecordInfo()->iapTimes = "a_2,rubbish,b_1,a_5,";
    // Setting the record again makes the model read the changed text. The model is then fetched
    // anew, because the reference above was taken before this call.
    DataStatic::SetRecordInfo(DataStatic::GetRecordInfo());
    DataStatic::playerRecord()->AddIapTimes("b");
    // Of the two entries for a, the one with 5 is kept. The entry without a number is dropped, and
    // the purchase raises b from 1 to 2.
    EXPECT_EQ(DataStatic::GetRecordInfo()->iapTimes, "a_5,b_2,");
}
