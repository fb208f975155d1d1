// Consent, analytics, revenue, reminders, push messages, and the device.
#include <filesystem>

#include "ServicesTest.h"
#include "core/TimeUtils.h"
#include "engine/storage/Files.h"
#include "engine/time/SummerTime.h"
#include "framework/AppStatic.h"
#include "framework/MainLoop.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widget.h"
#include "services/LocalPhone.h"
#include "services/PhoneSetup.h"
#include "services/ads/LocalAdService.h"
#include "services/analytics/EventFile.h"
#include "services/analytics/FirebaseInstance.h"
#include "services/analytics/SingularTrackHandler.h"
#include "services/consent/AdsUmp.h"
#include "services/device/NetworkMonitor.h"
#include "services/device/Permissions.h"
#include "services/notifications/CloudNotification.h"
#include "services/notifications/NotificationHandler.h"
#include "models/interfaces/IAnalytics.h"
#include "services/revenue/RevenueKinds.h"
#include "services/revenue/RevenueStatic.h"
#include "shop/store/IAPListenerCom.h"
#include "shop/ShopModel.h"
#include "tutorial/TutorialModel.h"

class PhoneTest : public ServicesTest {
protected:
    // Triggers the revenue event directly, so no ad has to be shown. The listeners get the sum as
    // the revenue of an `AdInfo`.
    static void Earn(double dollars) {
        AdInfo film{"unit", "Net", "place", "", dollars};
        EvtDispatcher::Trigger(Events::OnGameRevenue, {eRevenueType::AD, std::make_shared<AdInfo>(film), "Rewarded", true, "scene"});
    }
    // A missing file reads as "", so a test can compare with "" to check that nothing was written.
    std::string Read(const char* file) const { return FileSteps::ReadWhole(folder.path + "/" + file).value_or(""); }
};

TEST_F(PhoneTest, ReportsAdRevenueWhenItsSumReachesTheThreshold) {
    constexpr const char* Sum = "analytics Total_Ads_Revenue_001";
    StartInHarbour();
    PlayerRecordModel& record = *DataStatic::playerRecord();
    // Two payments make 0.008, which is only stored in the player's record. The third makes 0.012,
    // which is reported as one sum and sets the record back to 0.
    for (int i = 0; i < 2; ++i) Earn(0.004);
    EXPECT_EQ(services.Count(Sum), 0u);
    EXPECT_DOUBLE_EQ(record.GetAggregatedAdValue(), 0.008);
    Earn(0.004);
    EXPECT_EQ(services.Count(Sum), 1u);
    EXPECT_DOUBLE_EQ(services.Last(Sum)["value"].AsDouble(), 0.012);
    EXPECT_EQ(record.GetAggregatedAdValue(), 0);
    // The threshold lies between this payment and the next one, 0.0099999998. The float nearest to
    // 0.01 is about 0.00999999978, which is also between them.
    Earn(0.0099999997);
    EXPECT_EQ(services.Count(Sum), 1u);
    // The payment before stayed in the record. Without this reset the next one would make almost
    // 0.02 and wouldn't test the edge.
    record.SetAggregatedAdValue(0);
    Earn(0.0099999998);
    EXPECT_EQ(services.Count(Sum), 2u);
    // A payment of 0 sends no impression: six payments were made by now, but five are counted.
    Earn(0);
    EXPECT_EQ(services.Count("analytics wq_ad_impression"), 5u);
    EXPECT_EQ(services.Count("analytics wq_ad_impression_clone"), 5u);
    RevenueStatic::OnDispose();
    EvtDispatcher::RemoveAllListener();
    Earn(1);
    EXPECT_EQ(services.Count("analytics wq_ad_impression"), 5u);
}

TEST_F(PhoneTest, ReportsAFailedRevenueReportAndSendsTheNextOne) {
    StartInHarbour();
    // The event comes without the purchase data that should follow its type, so reporting it
    // fails. The failure becomes an event of its own, and the listener still handles the ad
    // revenue after it.
    EvtDispatcher::Trigger(Events::OnGameRevenue, {eRevenueType::IAP});
    EXPECT_EQ(services.Count("analytics GameRevenueReporterError"), 1u);
    EXPECT_TRUE(services.Last("analytics GameRevenueReporterError")["error"].AsText().starts_with("e:"));
    Earn(0.004);
    EXPECT_EQ(services.Count("analytics wq_ad_impression"), 1u);
}

TEST_F(PhoneTest, ReportsAPurchaseToThreeServices) {
    StartInHarbour();
    Engine::Run(1);
    // Gives the revenue event the name "money" at the tracking service, which is why the test
    // looks for "revenue money" below.
    AppStatic().SingularEventsConfigJsonData = *Json::Parse(R"({"wq_revenue": "money"})");
    // Halves the amount in "revenue purchase" and in the report to the video service. Analytics
    // and "revenue money" still get the full price.
    AppStatic().TIKTOK_REVENUE_PER = 0.5;
    const ShopItemInfo* gems = ShopModel::Inst()->GetShopItemInfoByShopId("Gem2");
    Write("store.json", R"({"outcome": "buy"})");
    IAPListenerCom::Inst().BuyProduct(gems->ProductId(), "test");
    RunUntil([&] { return services.Count("video sendInAppPurchase") > 0; }, 5);
    // The wait above ends with the first report to the video service. These two seconds give a
    // second one time to arrive, which the count below would show.
    Engine::Run(2);
    const Json& reported = services.Last("analytics wq_in_app_purchase");
    EXPECT_EQ(reported["currency"].AsText(), "USD");
    EXPECT_EQ(reported["value"].AsDouble(), gems->Price());
    EXPECT_EQ(reported["type"].AsText(), "purchase");
    const Json& revenue = services.Last("revenue money");
    EXPECT_EQ(revenue["amount"].AsDouble(), gems->Price());
    EXPECT_EQ(revenue["attributes"].ToText(), fmt::format(R"({{"product_id":"{}","iap_type":"inapp"}})", gems->ProductId()));
    EXPECT_EQ(services.Last("revenue purchase")["amount"].AsDouble(), gems->Price() / 2);
    const Json& video = services.Last("video sendInAppPurchase");
    EXPECT_EQ(video["revenue"].AsDouble(), gems->Price() / 2);
    EXPECT_EQ(video["currency"].AsText() + video["productId"].AsText() + video["iapType"].AsText(), "USD" + gems->ProductId() + "inapp");
    EXPECT_EQ(services.Count("video sendInAppPurchase"), 1u);
    EXPECT_FALSE(AppStatic().CanOpenInterstitialAd) << "a purchase switches automatic interstitials off";
}

TEST_F(PhoneTest, SendsWaitingRevenueAndEventsAfterTheServiceStarts) {
    StartInHarbour();
    AppStatic().SingularEventsConfigJsonData = *Json::Parse(R"({"level": "stage"})");
    services.reported.clear();
    // A new handler that isn't initialized yet keeps what it is given. The recorder must stay
    // empty until Initialize().
    SingularTrackHandler tracker;
    tracker.SendInAppPurchase({"", 3, ""});
    tracker.SendAdIlrd({.amount = 1});
    tracker.SendEvent("level", *Json::Parse(R"({"number": 2})"));
    // This name isn't in the configuration above, so the event is dropped and is also missing
    // after the start.
    tracker.SendEvent("unknown", Json::Object());
    EXPECT_TRUE(services.reported.empty());
    tracker.Initialize();
    std::string all;
    for (const auto& [event, parameters] : services.reported) all += event + parameters.ToText() + "\n";
    // Skips the first line, which Initialize() reports before the waiting items. These follow as
    // events, ad revenue and purchases, not in the order of the calls. An empty currency becomes
    // USD and an empty product becomes "unknown". The event keeps its name "level" and isn't sent
    // as "stage".
    EXPECT_EQ(all.substr(all.find('\n') + 1),
              "revenue level{\"number\":2}\n"
              "revenue ad_revenue{\"mediation\":\"\",\"currency\":\"USD\",\"amount\":1.0}\n"
              "revenue purchase{\"currency\":\"USD\",\"amount\":3.0,\"productSKU\":\"unknown\"}\n");
}

TEST_F(PhoneTest, SendsOnlyListedEventsToTheSocialNetwork) {
    StartInHarbour();
    Engine::Run(1);
    struct {
        const char *event, *parameters, *outside;
    } const cases[] = {{"LVL_Upgrade_Machine4", R"({"MachineLv":100,"ManagerLv":0,"more":1})", "social LVL_Upgrade_Machine4"},
                       {"LVL_Upgrade_Machine4", R"({"MachineLv":99,"ManagerLv":0})", ""},
                       {"STEP_Tutorial_LegoLand", "{}", "social STEP_Tutorial_Map"},
                       {"STEP_Tutorial_LegoLand", R"({"STEP_Tutorial_LegoLand":"Day_0"})", ""},
                       {"Elsewhere", "{}", ""}};
    for (const auto& c : cases) {
        services.reported.clear();
        Service<IAnalytics>().Event(c.event, *Json::Parse(c.parameters));
        auto social = std::find_if(services.reported.begin(), services.reported.end(), [](const auto& reported) { return reported.first.starts_with("social"); });
        EXPECT_EQ(social == services.reported.end() ? "" : social->first, c.outside) << c.event << c.parameters;
        EXPECT_EQ(services.Count(std::string("analytics ") + c.event), 1u);
    }
}

TEST_F(PhoneTest, ReportsTheInstallReferrerOnceInPieces) {
    // The text has 200 characters, so it must arrive in pieces of 90, 90 and 20.
    Write("phone.json", R"({"writesEvents": true, "installReferrer": ")" + std::string(200, 'a') + R"("})");
    Start();
    Engine::Run(7);
    std::string events = Read("analytics.jsonl");
    size_t at = events.find("wq_install_referrer");
    ASSERT_NE(at, events.npos);
    // Cuts out the one line that contains the event, from the line break before it to the next
    // one. If it is the first line, `rfind` gives npos, and adding 1 wraps around to 0, the start
    // of the file.
    Json sent = *Json::Parse(events.substr(events.rfind('\n', at) + 1, events.find('\n', at) - events.rfind('\n', at) - 1));
    std::vector<size_t> pieces;
    for (const Json::Member& piece : sent["parameters"].Members()) pieces.push_back(piece.Value.AsText().size());
    EXPECT_EQ(pieces, (std::vector<size_t>{90, 90, 20}));
    game->Quit();
    Start();
    Engine::Run(7);
    // Only looks at what the second start added to the file. "nstall" matches the word with a
    // small or a capital first letter.
    EXPECT_EQ(Read("analytics.jsonl").substr(events.size()).find("nstall"), std::string::npos);
}

TEST_F(PhoneTest, RequestsTheInstallReferrerOnceAfterAFailure) {
    Write("phone.json", R"({"installReferrer": "-"})");
    // `services` isn't cleared between the starts, so a count of 1 in the second round means that
    // this start sent nothing more.
    for (int i = 0; i < 2; ++i) {
        StartInHarbour();
        Engine::Run(1);
        EXPECT_EQ(services.Count("analytics User_InstallReferrer_Send"), 1u);
        EXPECT_EQ(services.Count("analytics User_InstallReferrer_Unknown"), 1u);
        game->Quit();
    }
}

TEST_F(PhoneTest, LimitsTheSizeOfTheEventFiles) {
    Write("phone.json", R"({"writesEvents": true})");
    Start();
    Json parameters = Json::Object();
    parameters.Set("text", std::string(10000, 'x'));
    // Logs 4,000,000 characters of text, not counting names and punctuation.
    for (int i = 0; i < 400; ++i) Context::Of<EventFile>().Log("analytics", "event", parameters);
    size_t bytes = 0;
    // Adds up all files whose names start with "analytics", because the limit is for their total
    // size and not for a single file.
    for (const auto& file : std::filesystem::directory_iterator(folder.path))
        if (file.path().filename().string().starts_with("analytics")) bytes += file.file_size();
    EXPECT_GT(bytes, EventFile::MaxBytes) << "the latest events are kept";
    EXPECT_LT(bytes, 2.1 * EventFile::MaxBytes);
}

// ---------------------------------------------------------------- consent
// A desktop has no ads. Unless phone.json and remote.json ask for it, nothing mentions or prepares them.
TEST_F(PhoneTest, NeitherAsksNorInterruptsPlayersAtADesktop) {
    // Players in this region are asked for consent elsewhere, as ConsentTest shows, so it isn't
    // the region that prevents the question here.
    settings.region = "DE";
    Start();
    // RunUntil() gives the seconds that passed, so less than 10 means that the harbour was reached
    // before the time ran out.
    EXPECT_LT(RunUntil([] { return InHarbour(); }, 10), 10) << "the start doesn't wait for an answer";
    EXPECT_FALSE(AppStatic().InterstitialAdOpen);
    EXPECT_EQ(ShopModel::Inst()->GetShopItemInfoByShopId("DiscountedVIPClub")->GetDesc(), "All rewards without videos") << "there are no breaks to remove";
    game->OpenPanel("SettingsPanel");
    EXPECT_FALSE(Scenes::Find("SettingsPanel")->Find("Root/Foot/PrivacyUmpBtn")->ActiveSelf());
    EXPECT_EQ(Read("analytics.jsonl"), "");
}

TEST_F(PhoneTest, StartsWithoutALateConsentService) {
    for (auto status : {VelmAds::ConsentStatus::Required, VelmAds::ConsentStatus::NotRequired}) {
        // A new store removes what the round before saved, so both statuses begin like a first
        // start.
        settings.store = KeyValueStore::InMemory();
        Write("phone.json", fmt::format(R"({{"consentStatus": {}, "consentSeconds": 15}})", int(status)));
        Start();
        // The service needs 15 seconds to answer, but the start gives up waiting after about 10.
        EXPECT_NEAR(RunUntil([] { return IsOpen("LoadingPanel"); }, 20), 10, 1);
        // About 14 seconds have passed after this, just before the answer. The next 3 seconds lead
        // past it.
        Engine::Run(4);
        EXPECT_FALSE(Context::Of<LocalAdService>().HasUserConsent()) << "there is no consent before the service answers";
        Engine::Run(3);
        EXPECT_EQ(VelmAds::AdsUmp::LastConsentStatus(), status);
        EXPECT_FALSE(IsOpen("ConfirmPanel"));
        EXPECT_EQ(Context::Of<LocalAdService>().HasUserConsent(), status == VelmAds::ConsentStatus::NotRequired) << "the ad service gets the late answer immediately";
    }
}

TEST(ConsentTest, DependsOnTheRegion) {
    // The small letters of "gr" count like capitals. Britain is asked although it isn't in the
    // EEA, and Switzerland isn't asked.
    for (auto [region, isAsked] : {std::pair("GB", true), {"gr", true}, {"DE", true}, {"US", false}, {"CH", false}}) {
        Context context;
        Device::SetRegion(region);
        EXPECT_EQ(VelmAds::AdsUmp::IsEeaUser(), isAsked) << region;
    }
}

TEST_F(PhoneTest, SavesTheConsentAndSendsItToTheAdService) {
    settings.region = "FR";
    Write("phone.json", R"({"consentStatus": 0})");
    for (bool isYes : {true, false}) {
        settings.store = KeyValueStore::InMemory();
        Start();
        RunUntil([] { return IsOpen("ConfirmPanel"); }, 5);
        // Waiting for the consent service ends after about 10 seconds, but waiting for the player
        // has no such limit. After 20 seconds the panel must still hold up the start.
        Engine::Run(20);
        EXPECT_FALSE(InHarbour()) << "the start waits for the player's answer";
        Pointers::Click(*Scenes::Find("ConfirmPanel")->Find(isYes ? "Bg/Bg2/ConfirmBtn" : "Bg/Bg2/CancelBtn"));
        Engine::Run(7);
        EXPECT_TRUE(InHarbour());
        EXPECT_EQ(Context::Of<LocalAdService>().HasUserConsent(), isYes);
        // The store stays the same for this second start, so the answer has to come from what was
        // saved.
        game->Quit();
        Start();
        Engine::Run(7);
        EXPECT_TRUE(InHarbour()) << "the player is only asked once";
        EXPECT_EQ(Context::Of<LocalAdService>().HasUserConsent(), isYes);
        game->OpenPanel("SettingsPanel");
        Engine::Run(1);
        Pointers::Click(*Scenes::Find("SettingsPanel")->Find("Root/Foot/PrivacyUmpBtn"));
        Engine::Run(1);
        // Presses the opposite button this time, so that a yes becomes a no and the reverse.
        Pointers::Click(*Scenes::Find("ConfirmPanel")->Find(isYes ? "Bg/Bg2/CancelBtn" : "Bg/Bg2/ConfirmBtn"));
        EXPECT_EQ(Context::Of<LocalAdService>().HasUserConsent(), !isYes) << "the ad service gets a changed answer immediately";
    }
}

TEST_F(PhoneTest, AsksForConsentOneStartAfterItBecomesRequired) {
    struct {
        int status, seconds;  // seconds until the consent service answers
        bool mayBegin, hasConsent;
    } const starts[] = {{1, 0, true, true}, {2, 4, true, false}, {2, 0, false, false}};
    for (const auto& start : starts) {
        Write("phone.json", fmt::format(R"({{"consentStatus": {}, "consentSeconds": {}}})", start.status, start.seconds));
        Start();
        Engine::Run(7);
        EXPECT_EQ(InHarbour(), start.mayBegin);
        EXPECT_EQ(IsOpen("ConfirmPanel"), !start.mayBegin);
        EXPECT_EQ(Context::Of<LocalAdService>().HasUserConsent(), start.hasConsent);
        game->Quit();
    }
}

TEST_F(PhoneTest, ReportsOnlyNewConsentAnswers) {
    StartInHarbour();
    struct {
        const char *form, *event;
    } const cases[] = {{"0 1 1 1 1", ""}, {"1 1 0 0 3", ""}, {"1 0 1 1 3", "wq_ump_first_open"}, {"1 1 0 1 3", "wq_ump_update"}};
    for (const auto& c : cases) {
        PhoneSetup::Get().consentForm = c.form;
        services.reported.clear();
        // -1 means that the callback wasn't called, so a missing answer can't pass for a refusal.
        int granted = -1;
        VelmAds::AdsUmp::Handle(false, false, {NoOwner, [&](bool isGranted) { granted = isGranted; }});
        Engine::Run(1);
        EXPECT_EQ(granted, 1) << c.form;
        // The character at index 2 is the second number of the form, which decides whether ads may
        // be requested.
        EXPECT_EQ(VelmAds::AdsUmp::MayRequestAds(), c.form[2] == '1') << c.form;
        for (const char* event : {"wq_ump_first_open", "wq_ump_update"}) EXPECT_EQ(services.Count(std::string("analytics ") + event), event == std::string(c.event)) << c.form;
    }
}

// ---------------------------------------------------------------- reminders
TEST(RemindersTest, ArentShownAtNight) {
    Context context;
    struct {
        const char* now;
        // Reminders that would come at night move to 10:00. At 20:00, a delay of 7200 seconds
        // would end at 22:00, so it becomes 50400 seconds, or 14 hours. At 14:00, 360 seconds stay
        // as they are. The daily reminder comes at 20:15: 4500 seconds after 19:00, but if it is
        // 20:15 already, 49500 seconds later at 10:00.
        int seconds, expected;  // `seconds`: planned delay of a reminder, -1 for the daily one
    } const cases[] = {{"20:00:00", 7200, 50400}, {"22:00:00", 1800, 43200}, {"14:00:00", 360, 360}, {"23:30:00", 7200, 37800},
                       {"06:30:00", 60, 12600},   {"19:00:00", -1, 4500},    {"20:15:00", -1, 49500}};
    for (const auto& c : cases) {
        Clock::SetUtc(*DateTime::Parse(std::string("2026-05-04 ") + c.now));
        EXPECT_EQ(c.seconds < 0 ? NotificationHandler::SecondsToDaily() : NotificationHandler::InspectTime(c.seconds), c.expected) << c.now;
    }
}

TEST_F(PhoneTest, MovesEveningRemindersToTheMorning) {
    Start();
    Engine::Run(7);
    TutorialModel::Inst().SetFinishNetFishTutorial(false);  // without this tutorial, players get no reminder for net fishing
    Clock::SetUtc(*DateTime::Parse("2026-05-04 22:00:00"));
    MarketModel& market = *DataStatic::player()->GetMarketModel();
    market.SetBuildProgress(BuildProgress::Build);
    // The building would be ready at 22:30, so Push_M must move to 10:00 on the next day.
    market.SetUnlockTime(TimeUtils::GetDateTime().AddSeconds(1800));
    // Pausing the game plans the reminders and writes them to reminders.json, which is read below.
    Scenes::NotifyPause(true);
    std::string planned;
    const Json reminders = *Json::Parse(Read("reminders.json"));
    for (const Json& reminder : reminders["list"].Items()) planned += reminder["intent"].AsText() + " " + reminder["fireTime"].AsText() + "\n";
    EXPECT_EQ(planned, "Push_M 2026-05-05 10:00:00\nPush_Offline 2026-05-05 10:00:00\nPush_DR 2026-05-05 12:00:00\nPush_normal 2026-05-05 10:00:00\n");
}

TEST_F(PhoneTest, PlansRemindersOnlyWithPermission) {
    Write("phone.json", R"({"notificationsAllowed": false})");
    Start();
    Engine::Run(7);
    // Plans by pausing and then resumes, because the panel has to react to clicks afterwards. An
    // empty result means that no plan was written.
    auto planned = [this] {
        Scenes::NotifyPause(true);
        Scenes::NotifyPause(false);
        return Read("reminders.json");
    };
    EXPECT_EQ(planned(), "");
    // The refusal comes first because a player who refused can be asked again. After the
    // permission is given, another request opens no panel, as the end of the test checks.
    for (const char* button : {"Bg/Bg2/CancelBtn", "Bg/Bg2/ConfirmBtn"}) {
        NotificationHandler::Inst()->PermissionRequest();
        Engine::Run(1);
        Pointers::Click(*Scenes::Find("ConfirmPanel")->Find(button));
        Engine::Run(1);
        EXPECT_EQ(planned().empty(), std::string(button).ends_with("CancelBtn"));
    }
    NotificationHandler::Inst()->PermissionRequest();
    EXPECT_FALSE(IsOpen("ConfirmPanel"));
}

TEST_F(PhoneTest, ReportsTheReminderThatOpenedTheGame) {
    Start();
    Engine::Run(7);
    TutorialModel::Inst().SetFinishNetFishTutorial(false);
    Scenes::NotifyPause(true);
    std::string reminders = Read("reminders.json");
    size_t count = Json::Parse(reminders)->operator[]("list").Size();
    EXPECT_GE(count, 3u) << reminders;
    game->Quit();
    EXPECT_EQ(Json::Parse(Read("reminders.json"))->operator[]("list").Size(), count) << "quitting after a pause doesn't plan the reminders again";
    // Lets the next start look as if a reminder had opened the game. That start reports it as
    // Push_Offline and also empties the list of planned reminders.
    Write("phone.json", R"({"openedBy": 1})");
    StartInHarbour();
    Engine::Run(1);
    EXPECT_EQ(services.Count("analytics Push_Offline"), 1u);
    EXPECT_EQ(Json::Parse(Read("reminders.json"))->operator[]("list").Size(), 0u);
}

// Each thread has its own counter, so files flushed by another thread don't change the number that
// the test below compares.
extern thread_local int flushesByThisThread;  // number of calls of fsync(), counted in FilesTest

TEST_F(PhoneTest, PlansRemindersWithoutWaitingForTheDisk) {
    Start();
    Engine::Run(7);
    const int flushes = flushesByThisThread;
    Scenes::NotifyPause(true);
    EXPECT_GE(Json::Parse(Read("reminders.json"))->operator[]("list").Size(), 2u);
    EXPECT_EQ(flushesByThisThread, flushes);
    game->Quit();
    // An empty file isn't valid JSON. The next start must accept it without a log entry that
    // mentions the file.
    Write("reminders.json", "");  // as after a power cut
    StartInHarbour();
    EXPECT_TRUE(Log::Find("reminders.json").empty());
}

TEST_F(PhoneTest, ReportsANewPushTokenOnce) {
    auto reported = [this](const char* event) { return services.Count(std::string("analytics wq_push_token_") + event); };
    // With this value the token isn't there at the start. It arrives between 10 and 35 seconds
    // later.
    Write("phone.json", R"({"pushToken": "-"})");
    StartInHarbour();
    Engine::Run(10);
    EXPECT_EQ(reported("new"), 0u) << "no token is reported before the service has one";
    Engine::Run(25);
    EXPECT_EQ(reported("new"), 1u);
    std::vector<std::string> topics = LocalPush::Topics();
    EXPECT_EQ(topics.size(), 3u);
    // The first "second" differs from the saved token and is reported as an update. The repeated
    // one is already known and adds nothing, so both counts end at 1.
    for (const char* token : {"second", "second"}) {
        Write("phone.json", fmt::format(R"({{"pushToken": "{}"}})", token));
        game->Quit();
        StartInHarbour();
        Engine::Run(2);
    }
    EXPECT_EQ(reported("new"), 1u);
    EXPECT_EQ(reported("update"), 1u);
    EXPECT_EQ(LocalPush::Topics(), topics);
}

TEST(PushTopicsTest, FollowRegionLanguageAndZone) {
    EXPECT_EQ(CloudNotification::RegionTopic("DE"), "region_de");
    EXPECT_EQ(CloudNotification::RegionTopic("AQ"), "region_misc");
    // The region only matters for "zh-tr", which has separate topics for HK and TW. Plain "zh"
    // gets the same topic in HK as it would without a region of its own.
    for (auto [code, region, topic] : {std::tuple{"zh-tr", "HK", "lang_zh_hk"}, {"zh-tr", "TW", "lang_zh_tw"}, {"zh", "HK", "lang_zh_cn"}, {"ja", "JP", "lang_ja"}})
        EXPECT_EQ(CloudNotification::LanguageTopic(code, region), topic);
    // Half hours are cut off towards zero: -210 minutes are -3.5 hours and give minus_3, and 330
    // minutes are 5.5 hours and give plus_5.
    for (auto [minutes, topic] : {std::pair{-210, "tz_gmt_minus_3"}, {0, "tz_gmt_plus_0"}, {330, "tz_gmt_plus_5"}}) EXPECT_EQ(CloudNotification::TimezoneTopic(minutes), topic);
}

TEST_F(PhoneTest, IgnoresSummerTimeInTheTimeZoneTopic) {
    auto zones = [](int summerMinutes) {
        SummerTime::SetMinutes(summerMinutes);
        Engine::Run(7);
        std::string found;
        // Joins all time zone topics, so a topic left over from the first start would show up in
        // the second result.
        for (const std::string& topic : LocalPush::Topics()) found += topic.starts_with("tz_") ? topic : "";
        return found;
    };
    // The zone is 120 minutes ahead. With 60 minutes of summer time, 120 - 60 = 60 gives plus_1,
    // and without summer time it is plus_2.
    settings.zone = 120;
    Start();
    EXPECT_EQ(zones(60), "tz_gmt_plus_1");
    game->Quit();
    Start();
    EXPECT_EQ(zones(0), "tz_gmt_plus_2");
}

// ---------------------------------------------------------------- the device
TEST_F(PhoneTest, KeepsTheTopBarBelowTheNotch) {
    auto top = [&](const char* phone) {
        Write("phone.json", phone);
        Start();
        Engine::Run(7);
        return Scenes::Find("TopPanel")->Find("Top/Currency")->Position().y;
    };
    float without = top("{}");
    // A smaller y is further down. The bar must move with API level 27 and also if the phone's
    // file names no level.
    for (const char* phone : {R"({"notchHeight": 100, "apiLevel": 27})", R"({"notchHeight": 100})"}) EXPECT_LT(top(phone), without) << phone;
}

TEST(FirebaseInstanceTest, CallsAllCallbacksInOrderAfterOneCheck) {
    struct Service : ITrackingServices {
        std::function<void(bool)> answer;
        int asked = 0;
        // Keeps the callback instead of answering, so the test decides when the check ends.
        void CheckAnalytics(std::function<void(bool)> checked) override {
            answer = checked;
            ++asked;
        }
    };
    MainLoop::Initialize();
    for (bool isAvailable : {true, false}) {
        // Each round has its own Context. Otherwise the answer of the first round could still be
        // known in the second, which expects one new check.
        Context context;
        Log::SetQuiet(true);
        Service service;
        SetService<ITrackingServices>(&service);
        std::string heard;
        auto wait = [&](char who) { FirebaseInstance::InitIfOK({NoOwner, [&heard, who](bool isThere) { heard += who; heard += isThere ? '+' : '-'; }}); };
        wait('a');
        wait('b');
        EXPECT_EQ(heard, "");
        service.answer(isAvailable);
        // This caller comes after the answer and is told at once, without a second check.
        wait('c');
        EXPECT_EQ(heard, isAvailable ? "a+b+c+" : "a-b-c-");
        EXPECT_EQ(service.asked, 1);
        Log::SetQuiet(false);
    }
}

TEST(PermissionsTest, NotifyObserversWhenGranted) {
    using VelmUtils::Permissions;
    struct Phone : VelmUtils::IPermissionService {
        bool isYes = true;
        void RequestPermission(Permissions::Permission, Callback<void(bool)> onResult) override { onResult(isYes); }
    };
    struct Waiting : Tracked {
        int heard = 0;
        void Hear() { ++heard; }
    };
    Context context;
    Phone phone;
    Waiting first, second;
    SetService<VelmUtils::IPermissionService>(&phone);
    Permissions& permissions = Permissions::Instance();
    constexpr auto Notification = Permissions::Permission::Notification;
    // `first` is added twice and removed once, so one entry is left and it must be told once. This
    // shows that removing takes away a single entry and not all that are equal.
    for (Waiting* waiting : {&first, &first, &second}) permissions.ObservePermissionGranted(Notification, {waiting, &Waiting::Hear});
    permissions.UnobservePermissionGranted(Notification, {&first, &Waiting::Hear});
    // This other permission is granted while `isYes` is still true. If it told the observers of
    // Notification, they would have been called before the refusal in the first round.
    permissions.RequestPermission(Permissions::Permission::AdvertisingId);
    for (bool isYes : {false, true}) {
        phone.isYes = isYes;
        int answer = -1;
        permissions.RequestPermission(Notification, {NoOwner, [&](bool isGranted) { answer = isGranted; }});
        EXPECT_EQ(answer, isYes);
        EXPECT_EQ(first.heard, isYes);
        EXPECT_EQ(second.heard, isYes);
    }
}

TEST(NetworkMonitorTest, IgnoresShortInterruptions) {
    Context context;
    auto& monitor = VelmUtils::NetworkMonitor::Instance();
    std::string reported;
    monitor.NetworkStatusChanged.Add({NoOwner, [&](bool isReachable) { reported += isReachable ? '+' : '-'; }});
    auto change = [](bool isReachable, double seconds) {
        Device::SetNetworkReachable(isReachable);
        Engine::Run(seconds);
    };
    monitor.StartMonitor();
    // Half a second without a network isn't reported, and neither is the return. Only the two
    // seconds further down are long enough for a "-".
    change(false, 0.5);
    change(true, 2);
    EXPECT_EQ(reported, "");
    change(false, 2);
    EXPECT_EQ(reported, "-");
    change(true, 0.5);
    // Stops while the return is only half a second old. The waiting change is dropped, so no "+"
    // follows.
    monitor.StopMonitor();
    Engine::Run(2);
    EXPECT_EQ(reported, "-");
}
