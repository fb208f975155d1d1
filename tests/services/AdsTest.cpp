// Ads: loading, who sees one, the rewards, and that the game always continues afterwards.
#include "ServicesTest.h"
#include "engine/assets/Template.h"
#include "engine/scene/Scene.h"
#include "engine/time/Routine.h"
#include "engine/ui/Widget.h"
#include "framework/AppStatic.h"
#include "framework/scenes/GameSceneManager.h"
#include "models/interfaces/IShop.h"
#include "services/ads/GameADManager.h"
#include "services/ads/MaxADHandler.h"
#include "services/ads/PlayInterAdPanel.h"
#include "services/ads/RecommendedGamePanel.h"
#include "services/ads/VideoButton.h"
#include "shop/ShopModel.h"

namespace {
// An ad service that loads an ad, or fails to, in the next frame.
struct Company : IAdService {
    bool fails = false;
    std::vector<double> loads;  // game times of the requests for a video
    std::set<AdFormat> loaded, loading;
    void Start(const std::string&) override { Started(); }
    bool IsStarted() override { return true; }
    bool IsLoaded(AdFormat format, const std::string&) override { return loaded.contains(format); }
    void Load(AdFormat format, const std::string& unitId) override {
        if (!loading.insert(format).second) return;
        if (format == AdFormat::Rewarded) loads.push_back(Clock::Now());
        Reply(format, unitId);
    }
    void Show(AdFormat format, const std::string&) override { loaded.erase(format); }
    Routine Reply(AdFormat format, std::string unitId) {
        co_await NextFrame();
        loading.erase(format);
        if (!fails) loaded.insert(format);
        AdEvent answer{fails ? AdEvent::Kind::LoadFailed : AdEvent::Kind::Loaded, format, {}, fails ? "NoFill" : ""};
        answer.info.AdUnitId = unitId;
        OnAdEvent(answer);
    }
};

struct ShopWithCoupons : IShop {
    int coupons = 0;
    bool hasNoad = false;
    int GetCoupons() override { return coupons; }
    void SetCoupons(int count) override { coupons = count; }
    bool HasNoad() override { return hasNoad; }
};
}  // namespace

class AdsTest : public ServicesTest {
protected:
    static GameADManager& Ads() { return *Mgr::adMgr(); }
    void WaitForVideo() {
        RunUntil([] { return Ads().IsRewardADReady(); }, 5);
    }
    // Result of the last Watch(): 1 reward, 0 no video shown, -1 callback not called, 2 called more than once.
    int answer = -1;
    void Watch() {
        answer = -1;
        Ads().ShowRewardAD("RV_G_Test", {NoOwner, [this](bool isSeen) { answer = answer < 0 ? isSeen : 2; }});
    }
    static int Watched() { return DataStatic::playerRecord()->GetWatchRewardADTime(); }
};

TEST_F(AdsTest, DoubleTheWaitAfterEachFailedLoad) {
    Company company;
    company.fails = true;
    Start();
    SetService<IAdService>(&company);
    RunUntil([&] { return company.loads.size() == 5; }, 20);
    Mgr::sceneMgr()->ChangeToScene();  // a change of scene mustn't stop the retries of failed loads
    RunUntil([&] { return company.loads.size() == 6; }, 20);
    std::vector<int> halfSeconds;
    for (size_t i = 1; i < company.loads.size(); ++i) halfSeconds.push_back(int((company.loads[i] - company.loads[i - 1]) * 2 + 0.2));
    EXPECT_EQ(halfSeconds, (std::vector{1, 2, 4, 8, 16}));
    Engine::Run(0.1);  // wait until the sixth attempt has failed, too
    company.fails = false;
    EXPECT_NEAR(RunUntil([&] { return company.loads.size() == 7; }, 20), 16, 0.3);
    Engine::Run(0.1);
    EXPECT_TRUE(Ads().IsRewardADReady());
    // Let loading fail again: after the successful load, the first retry must come after half a second.
    company.fails = true;
    Watch();
    EXPECT_EQ(company.loads.size(), 8u) << "the next video is requested immediately";
    AdEvent closed{AdEvent::Kind::Hidden, AdFormat::Rewarded, {"tidemill-rewarded"}};
    company.OnAdEvent(closed);
    EXPECT_NEAR(RunUntil([&] { return company.loads.size() == 9; }, 20), 0.5, 0.1);
}

TEST_F(AdsTest, ReplaceAVideoWithACoupon) {
    ShopWithCoupons shop;
    shop.coupons = 1;
    StartInHarbour();
    SetService<IShop>(&shop);
    WaitForVideo();
    int watched = Watched();
    Watch();
    EXPECT_EQ(answer, 1);
    EXPECT_EQ(shop.coupons, 0);
    EXPECT_EQ(Clock::TimeScale(), 1);
    EXPECT_EQ(Watched(), watched + 1);
    EXPECT_FALSE(IsOpen("VideoPanel"));
}

TEST_F(AdsTest, SaveAUsedCouponWithItsReward) {
    StartInHarbour();
    Service<IShop>().SetCoupons(1);
    Engine::Run(5);
    Ads().ShowRewardAD("RV_G_Test", {NoOwner, [&] { DataStatic::player()->SetMoney(1000000, false); }});
    Engine::Step(0.02);
    settings.store->Kill();
    game.reset();
    settings.store->Restart();
    StartInHarbour();
    EXPECT_GE(DataStatic::player()->GetMoney(), BigInteger(1000000));
    EXPECT_EQ(Service<IShop>().GetCoupons(), 0);
}

TEST_F(AdsTest, PayAtTheEndOfAVideoAndAlwaysResumeTheGame) {
    StartInHarbour();
    struct {
        const char* what;
        double closeAfter;  // seconds until the player closes the video; 0: the player doesn't close it
        bool hasNetwork;
        int answer;
    } const cases[] = {{"to its end", 0, true, 1}, {"closed early", 3, true, -1}, {"closed after the reward", 4.5, true, 1}, {"without a network", 0, false, 0}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        WaitForVideo();
        int watched = Watched();
        Device::SetNetworkReachable(c.hasNetwork);
        Watch();
        EXPECT_EQ(Clock::TimeScale(), 0);
        EXPECT_TRUE(Ads().GetIsShowingAd());
        if (c.closeAfter > 0) {
            Engine::Run(c.closeAfter);
            Pointers::Click(*Scenes::Find("VideoPanel")->Find("Root/CloseBtn"));
            EXPECT_TRUE(Ads().IsRewardADReady()) << "the next video is loaded while one is shown";
        }
        Engine::Run(10);
        Device::SetNetworkReachable(true);
        EXPECT_EQ(answer, c.answer);
        EXPECT_EQ(Watched(), watched + (c.answer == 1));
        EXPECT_EQ(Clock::TimeScale(), 1);
        EXPECT_FALSE(Ads().GetIsShowingAd());
        EXPECT_FALSE(IsOpen("VideoPanel"));
    }
    EXPECT_EQ(services.Count("analytics RV_ALL"), 2u);
}

TEST_F(AdsTest, ReportFailureImmediatelyWithoutAnAdUnit) {
    Write("Settings/build", "remote.AND_RV_ID=\n");
    StartInHarbour();
    Engine::Run(3);
    Watch();
    EXPECT_EQ(answer, 0);
    EXPECT_EQ(Clock::TimeScale(), 1);
}

TEST_F(AdsTest, PayImmediatelyWithoutAnAdService) {
    // The ad service's key is missing, so EditorADHandler replaces the service.
    Write("Settings/build", "remote.AND_RV_ID=films\nremote.AND_INT_ID=breaks\n");
    StartInHarbour();
    WaitForVideo();
    Watch();
    Engine::Run(0.1);
    EXPECT_EQ(answer, 1);
    EXPECT_EQ(Clock::TimeScale(), 1);
    BigInteger money = DataStatic::player()->GetMoney();
    Mgr::uiMgr()->Add<PlayInterAdPanel>();
    RunUntil([] { return !IsOpen("PlayInterAdPanel"); }, 15);
    EXPECT_EQ(DataStatic::player()->GetMoney(), money + BigInteger(200));
    EXPECT_EQ(Clock::TimeScale(), 1);
    EXPECT_FALSE(IsOpen("VideoPanel"));
}

TEST_F(AdsTest, ShowMessagesForTesters) {
    using K = AdEvent::Kind;
    StartInHarbour();
    Engine::Run(3);
    Ads().SetDebug(true);
    struct {
        K kind;
        AdFormat format;
        const char* line;
    } const cases[] = {{K::LoadFailed, AdFormat::Rewarded, "[RV LoadedFail] Code:NoFill Network Code:7"},
                       {K::DisplayFailed, AdFormat::Interstitial, "[INT ShowFailed] NetworkName:Net Code:NoFill Network Code:7"},
                       {K::Hidden, AdFormat::Rewarded, "[RV Close] NetworkName:Net"},
                       {K::RevenuePaid, AdFormat::Banner, "[BNR Reward] NetworkName:Net $:0.25"}};
    for (const auto& c : cases) {
        Service<IAdService>().OnAdEvent({c.kind, c.format, {"unit", "Net", "", "", 0.25}, "NoFill", 7});
        const GameObject* tips = Scenes::Find("TipPanel");
        ASSERT_TRUE(tips);
        EXPECT_EQ(tips->Child(tips->ChildCount() - 1)->GetInChildren<Text>(true)->GetText(), c.line);
    }
}

TEST_F(AdsTest, ShowABannerAtTheChosenEdgeUntilItIsClosed) {
    StartInHarbour();
    Engine::Run(3);
    BannerADUnit unit("strip", MaxADHandler::Inst());
    for (auto edge : {eBannerADPosition::Top, eBannerADPosition::Bottom}) {
        unit.Show(edge);
        const GameObject* strip = Scenes::Find("AdBanner");
        ASSERT_TRUE(strip);
        EXPECT_EQ(strip->Position().y > 0, edge == eBannerADPosition::Top);
    }
    EXPECT_EQ(services.Last("analytics ad_impression")["scene"].AsText(), "banner");
    unit.Close();
    Engine::Step(0.02);
    EXPECT_FALSE(Scenes::Find("AdBanner"));
}

TEST_F(AdsTest, ShowAPaidInterstitialAfterItsGap) {
    Write("remote.json", R"({"INT_OPEN": 1})");
    StartInHarbour();
    DataStatic::player()->ChangeChapter();  // the first chapter has no automatic interstitials
    Mgr::sceneMgr()->ChangeToScene();
    Engine::Run(8);
    ASSERT_TRUE(InHarbour());
    DataStatic::playerRecord()->SetInterAdLimitTime(AppStatic().InterstitialAdLimitCount);
    Ads().RefreshInterCdTime();
    for (int i = 0; i < 720; ++i) Engine::Step(0.25);  // exactly 180 s; an interstitial is due only after more than that
    Ads().TryShowInterstitialAD();
    EXPECT_FALSE(IsOpen("PlayInterAdPanel"));
    Engine::Step(0.1);
    Ads().TryShowInterstitialAD();
    ASSERT_TRUE(IsOpen("PlayInterAdPanel"));
    EXPECT_NEAR(RunUntil([] { return IsOpen("VideoPanel"); }, 20), 5, 0.2);
    EXPECT_EQ(Clock::TimeScale(), 0);
    RunUntil([] { return !IsOpen("VideoPanel"); }, 20);
    EXPECT_EQ(Clock::TimeScale(), 1);
    BigInteger money = DataStatic::player()->GetMoney();
    EXPECT_NEAR(RunUntil([] { return !IsOpen("PlayInterAdPanel"); }, 20), 5, 0.2);
    EXPECT_GE(DataStatic::player()->GetMoney(), money + BigInteger(200));
    Ads().TryShowInterstitialAD();
    EXPECT_FALSE(IsOpen("PlayInterAdPanel")) << "the gap starts again after an interstitial";
    Engine::Run(181);
    Ads().TryShowInterstitialAD();
    EXPECT_TRUE(IsOpen("PlayInterAdPanel")) << "another interstitial comes after the gap";
    RunUntil([] { return IsOpen("VideoPanel"); }, 20);
    RunUntil([] { return !IsOpen("PlayInterAdPanel"); }, 30);
    WaitForVideo();
    Watch();
    RunUntil([&] { return answer == 1 && !IsOpen("VideoPanel"); }, 60);
    Engine::Run(181);
    Ads().TryShowInterstitialAD();
    EXPECT_FALSE(IsOpen("PlayInterAdPanel")) << "after a watched video, no interstitial comes for hours";
    for (auto [income, reward] : {std::pair{300, 200}, {1000, 500}}) EXPECT_EQ(PlayInterAdPanel::RewardFor(income), BigInteger(reward));
}

TEST_F(AdsTest, ContinueWhenAnAnnouncedInterstitialCantBeShown) {
    StartInHarbour();
    Engine::Run(3);
    Device::SetNetworkReachable(false);
    for (bool isLoaded : {true, false}) {  // the first attempt uses up the loaded interstitial
        EXPECT_EQ(Ads().IsInterstitialADReady(), isLoaded);
        Mgr::uiMgr()->Add<PlayInterAdPanel>();
        Engine::Run(12);
        EXPECT_EQ(Clock::TimeScale(), 1) << "the game's time continues";
        EXPECT_FALSE(IsOpen("PlayInterAdPanel")) << "the announcement closes";
    }
}

TEST_F(AdsTest, DelayAnInterstitialDuringTheOfflinePanel) {
    StartInHarbour();
    Engine::Run(3);
    Mgr::uiMgr()->Add<PlayInterAdPanel>();
    Engine::Run(2);
    Mgr::uiMgr()->Add(*CFramework::FindPanel("OfflinePanel"), true);
    Engine::Run(20);
    EXPECT_FALSE(IsOpen("VideoPanel"));
    Mgr::uiMgr()->Close(Mgr::uiMgr()->Get("OfflinePanel"), true, false);
    EXPECT_NEAR(RunUntil([] { return IsOpen("VideoPanel"); }, 20), 4, 1.2);
}

// A reward for a video closes the announcement of an interstitial. If the interstitial has already been shown, the player still gets the
// coins for it.
TEST_F(AdsTest, CancelAnAnnouncedInterstitialAfterAVideo) {
    StartInHarbour();
    WaitForVideo();
    for (bool hasSeenIt : {false, true}) {
        SCOPED_TRACE(hasSeenIt);
        Mgr::uiMgr()->Add<PlayInterAdPanel>();
        if (hasSeenIt) {
            RunUntil([] { return IsOpen("VideoPanel"); }, 10);
            RunUntil([] { return !IsOpen("VideoPanel"); }, 10);
        }
        Mgr::uiMgr()->Add(*CFramework::FindPanel("OfflinePanel"), true);
        WaitForVideo();
        Watch();
        RunUntil([&] { return answer == 1 && !IsOpen("VideoPanel"); }, 60);
        Mgr::uiMgr()->Close(Mgr::uiMgr()->Get("OfflinePanel"), true, false);
        Engine::Run(1);
        EXPECT_EQ(IsOpen("PlayInterAdPanel"), hasSeenIt);
        BigInteger money = DataStatic::player()->GetMoney();
        bool comesAnother = false;
        for (int second = 0; second < 10; ++second) Engine::Run(1), comesAnother |= IsOpen("VideoPanel");
        EXPECT_FALSE(comesAnother);
        EXPECT_EQ(DataStatic::player()->GetMoney() - money, BigInteger(hasSeenIt ? 200 : 0));
        EXPECT_EQ(Clock::TimeScale(), 1);
    }
}

TEST_F(AdsTest, PayAWatchedInterstitialAfterAdsAreSwitchedOff) {
    StartInHarbour();
    Engine::Run(3);
    for (bool hasSeenIt : {false, true}) {
        ShopWithCoupons shop;
        SetService<IShop>(&shop);
        Mgr::uiMgr()->Add<PlayInterAdPanel>();
        if (hasSeenIt) {
            RunUntil([] { return IsOpen("VideoPanel"); }, 10);
            RunUntil([] { return !IsOpen("VideoPanel"); }, 10);
        }
        BigInteger money = DataStatic::player()->GetMoney();
        shop.hasNoad = true;
        EvtDispatcher::Trigger(Events::OnHasNoADChange, {true});
        Engine::Run(1);
        EXPECT_FALSE(IsOpen("PlayInterAdPanel"));
        EXPECT_EQ(DataStatic::player()->GetMoney() - money, BigInteger(hasSeenIt ? 200 : 0));
        EXPECT_EQ(Clock::TimeScale(), 1);
    }
}

// Members of the VIP club see no ads and never wait for a video. Other purchases only stop automatic interstitials.
TEST_F(AdsTest, SparePayingPlayers) {
    Write("remote.json", R"({"INT_OPEN": 1})");
    StartInHarbour();
    ShopWithCoupons shop;
    SetService<IShop>(&shop);
    RunUntil([] { return Ads().IsRewardADReady() && Ads().IsInterstitialADReady(); }, 5);
    for (bool isMember : {true, false}) {
        shop.hasNoad = isMember;
        Ads().ForceShowInterstitialAD();
        Engine::Run(0.5);
        EXPECT_EQ(IsOpen("VideoPanel"), !isMember) << "only members see no interstitial";
    }
    RunUntil([] { return !IsOpen("VideoPanel"); }, 20);
    Device::SetNetworkReachable(false);
    Watch();  // uses up the loaded video
    for (bool isMember : {true, false}) {
        shop.hasNoad = isMember;
        EXPECT_EQ(Ads().IsRewardADReady(), isMember) << "only members need no loaded video";
    }
    EXPECT_TRUE(AppStatic().CanOpenInterstitialAd);
    ShopModel::Inst()->GrantPurchase(ePropId::OfflineMan);
    game->Quit();
    StartInHarbour();
    EXPECT_FALSE(AppStatic().CanOpenInterstitialAd) << "a restart doesn't bring them back";
}

TEST_F(AdsTest, OpenOnlyWebAndStorePagesForARecommendedGame) {
    StartInHarbour();
    std::string opened;
    Device::SetLinkOpener([&](const std::string& link) { opened += link + " "; });
    int gems = DataStatic::player()->GetGem();
    for (const char* link : {"https://example.org/game", "file:///etc/passwd", "market://details?id=game", "x;reboot", ""}) {
        AppStatic().RecommendedGameUrl = link;
        RecommendedGamePanel::ShowSample();
        Pointers::Click(*Scenes::Find("RecommendedGamePanel")->Find("Root/Hole/Bg/ConfirmBtn"));
        Engine::Run(1);
        EXPECT_EQ(DataStatic::player()->GetGem(), gems += 200) << link;
    }
    EXPECT_EQ(opened, "https://example.org/game market://details?id=game ");
    EXPECT_TRUE(DataStatic::playerRecord()->GetHasRecommendedGame());
}

TEST_F(AdsTest, UpdateAVideoButtonWhenAVideoIsReady) {
    StartInHarbour();
    ShopWithCoupons shop;
    SetService<IShop>(&shop);
    for (bool hasNoad : {false, true}) {
        shop.hasNoad = hasNoad;
        GameObject* button = Templates::Parse("<Image has='CFramework::VideoButton'><Object name='Ready'><Object name='Root'><Image name='Icon'/><Text name='Text'/></Object></Object>"
                                              "<Object name='NotReady'><Object name='Root'><Image name='Icon'/><Text name='Text'/></Object></Object></Image>", "Button.xml")->Build();
        auto* video = button->Get<CFramework::VideoButton>();
        video->SetTxt("Twice");
        EXPECT_EQ(button->Find("NotReady/Root/Text")->Get<Text>()->GetText(), "Twice");
        for (bool isReady : {false, true}) {
            Engine::Run(0.1);
            EvtDispatcher::Trigger(Events::OnRewardVideoReady, isReady);
            EXPECT_EQ(button->Find("Ready")->ActiveSelf(), isReady || hasNoad);
            EXPECT_EQ(button->Find("NotReady")->ActiveSelf(), !isReady && !hasNoad);
            EXPECT_EQ(video->InteractableSelf(), isReady || hasNoad);
            EXPECT_EQ(button->Find("Ready/Root/Icon")->ActiveSelf(), !hasNoad);
        }
    }
}
