#include "../app/GameTest.h"
#include "core/TimeUtils.h"
#include "engine/scene/Need.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widget.h"
#include "missions/LoginActivityPanel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "shop/ShopModel.h"
#include "shop/store/IStore.h"
#include "shop/store/Subscription.h"
#include "ui/dialogs/ActivityManager.h"

class LoginActivityTest : public GameTest {
protected:
    void Play() {
        Start();
        RunUntil(InHarbour, 20);
    }
    void Claim() {
        auto* panel = Mgr::uiMgr()->Add<LoginActivityPanel>();
        ASSERT_TRUE(panel);
        for (int tap = 0; tap < 2; ++tap) Pointers::Click(*Need<GameObject>(panel->m_go(), "Center/ClaimBtn"));
        Engine::Run(1);
    }
};

TEST_F(LoginActivityTest, PaysAGiftOnceEvenAfterAPowerCut) {
    Play();
    Claim();
    Play();
    EXPECT_EQ(DataStatic::player()->GetGem(), 30);
    EXPECT_FALSE(DataStatic::playerRecord()->CanSignup());
    Claim();
    EXPECT_EQ(DataStatic::player()->GetGem(), 30);
}

TEST_F(LoginActivityTest, DoesntPayYesterdaysGiftAgainAtMidnight) {
    Play();
    Claim();
    int gems = DataStatic::player()->GetGem();
    auto* panel = Mgr::uiMgr()->Add<LoginActivityPanel>();
    Clock::PushCalendar(86400);
    Pointers::Click(*Need<GameObject>(panel->m_go(), "Center/Content/LoginActNode1"));
    EXPECT_EQ(DataStatic::player()->GetGem(), gems);
    EXPECT_TRUE(Need<GameObject>(panel->m_go(), "Center/Content/LoginActNode2/Select")->ActiveSelf());
}

TEST_F(LoginActivityTest, StartsAgainAfterSevenDays) {
    Play();
    for (int day = 0; day < 8; ++day) {
        Claim();
        Clock::PushCalendar(86400);
    }
    EXPECT_EQ(DataStatic::playerRecord()->GetSignupDays(), 1);
}

TEST_F(LoginActivityTest, DoesntRepeatTheDaysGreeting) {
    Play();
    ActivityManager& greetings = ActivityManager::Inst();
    greetings = ActivityManager();  // undoes ActivityManager::Skip(), which the test's game called
    for (bool isGreeted : {true, false}) {
        greetings.InspectActivity();
        EXPECT_EQ(IsOpen("LoginActivityPanel"), isGreeted);
        Mgr::uiMgr()->CloseUntilMainPanel();
        Engine::Run(1);
    }
    // Players who have already taken the day's gift aren't greeted with it.
    DataStatic::playerRecord()->Signup();
    greetings = ActivityManager();
    greetings.InspectActivity();
    EXPECT_FALSE(IsOpen("LoginActivityPanel"));
    Mgr::uiMgr()->CloseUntilMainPanel();
    Engine::Run(1);

    DateTime now = TimeUtils::GetDateTime();
    Subscription::SetPeriod("PremiumWeeklyMember", {"weekly", "1", now, now.AddDays(7)});
    greetings = ActivityManager();
    greetings.InspectActivity();
    ASSERT_TRUE(IsOpen("SubscriptionSignPanel")) << "subscribers are greeted with their own gift";
    GameObject* card = Need<GameObject>(Scenes::Find("SubscriptionSignPanel"), "ShopSubscriptionItem/Inner");
    EXPECT_EQ(Need<Image>(card, "DailyType/Gift/Icon")->SpriteName(), "ShopChestAtlas/chest_02");
    Engine::Run(1);
    Pointers::Click(*Need<GameObject>(card, "ClaimBtn"));
    EXPECT_TRUE(IsOpen("ChestOpenPanel"));
    EXPECT_FALSE(Need<GameObject>(card, "ClaimBtn")->ActiveSelf()) << "there is one gift a day";
}

// The player leaves the game open for days, and closes the greetings in different ways.
TEST_F(LoginActivityTest, GreetsThePlayerAgainAfterMidnight) {
    Play();
    DataStatic::player()->GetMachineModelById(2)->SetUnlocked(true);  // without the second machine, no offer would follow the gift
    ActivityManager::Inst() = ActivityManager();
    for (int day = 0; day < 3; ++day) {
        RunUntil([] { return IsOpen("LoginActivityPanel"); }, 65);
        if (day == 1) Mgr::uiMgr()->Close<LoginActivityPanel>(), Engine::Run(1);
        else Claim();
        EXPECT_FALSE(Mgr::uiMgr()->IsMainPanelUncovered()) << "an offer or the gift's contents follow";
        for (int panels = 0; panels < 4; ++panels) {
            Mgr::uiMgr()->CloseUntilMainPanel();
            Engine::Run(1);
        }
        Engine::Run(65);
        EXPECT_FALSE(IsOpen("LoginActivityPanel")) << "the player is greeted once a day";
        Clock::PushCalendar(86400);
    }
}

// The discount must change even if the player never closed the panel with the offline income.
TEST_F(LoginActivityTest, ChangesTheDiscountedItemOnceADay) {
    Play();
    Engine::Run(5);
    int before = ShopModel::Inst()->DiscountedType();
    settings.unixTime += 86400;
    Play();
    int today = ShopModel::Inst()->DiscountedType();
    EXPECT_NE(today, before);
    Play();
    EXPECT_EQ(ShopModel::Inst()->DiscountedType(), today);
}

// Players who aren't in the VIP club see an offer to join it. Members see the discounted item until they have bought it. If there is a
// sale, it replaces these offers.
TEST_F(LoginActivityTest, ShowsAtMostOneOfferAfterTheGift) {
    Play();
    DataStatic::player()->ChangeChapter();
    DataStatic::playerRecord()->Signup();
    struct {
        bool isMember, isSale, wasTaken;
        const char* panel;
    } const cases[] = {{false, false, false, "VipNoAdPanel"}, {false, true, false, "RecommendedPanel"}, {true, false, false, "RecommendedPanel"}, {true, false, true, ""}, {true, true, true, ""}};
    for (const auto& c : cases) {
        if (c.isMember) ShopModel::Inst()->GrantPurchase(ePropId::Noad);
        AppStatic().IsBlackFriday = c.isSale;
        AppStatic().isBuyDiscounted = c.wasTaken;
        ActivityManager::Inst() = ActivityManager();
        ActivityManager::Inst().InspectActivity();
        for (const char* panel : {"VipNoAdPanel", "RecommendedPanel"}) EXPECT_EQ(IsOpen(panel), std::string_view(panel) == c.panel) << c.isMember << c.isSale << c.wasTaken;
        Mgr::uiMgr()->CloseUntilMainPanel();
        Engine::Run(1);
    }
}
