// Doubled income for videos.
#include "../../app/GameTest.h"
#include "core/TimeUtils.h"
#include "events/shared/TownRevenueBuffPanel.h"
#include "shop/WorldOffers.h"

struct TownRevenueBuffPanelTest : GameTest {};

TEST_F(TownRevenueBuffPanelTest, EachVideoBringsAnHourAndTheThirdAChest) {
    Start();
    RunUntil([] { return InHarbour(); }, 30);
    TownRevenueBuffPanel::OpenUI(GameType::Town);
    auto hours = [] { return std::round(WorldOffers::GetLastRevenueADTime(GameType::Town).SecondsSince(TimeUtils::GetDateTime()) / 360) / 10; };
    TownRevenueBuffPanel::ReceiveReward(GameType::Town);
    EXPECT_EQ(hours(), 1);
    WorldOffers::SetLastRevenueADTime(GameType::Town, TimeUtils::GetDateTime().AddSeconds(5.5 * 3600));
    TownRevenueBuffPanel::ReceiveReward(GameType::Town);
    EXPECT_EQ(hours(), 6);
    EXPECT_FALSE(IsOpen("ChestOpenPanel"));
    TownRevenueBuffPanel::ReceiveReward(GameType::Town);
    EXPECT_TRUE(IsOpen("ChestOpenPanel"));
    Mgr::uiMgr()->CloseUntilMainPanel();
    Engine::Run(2);
    Clock::PushCalendar(7200);
    // Less than a day after the chest: the video brings another hour of doubled income, but doesn't count towards the next chest.
    TownRevenueBuffPanel::ReceiveReward(GameType::Town);
    EXPECT_EQ(hours(), 5);
    EXPECT_FALSE(IsOpen("ChestOpenPanel"));
}
