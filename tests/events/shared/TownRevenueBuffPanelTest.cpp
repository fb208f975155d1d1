// Doubled income for videos.
#include "../../app/GameTest.h"
#include "core/TimeUtils.h"
#include "engine/scene/Need.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widget.h"
#include "events/shared/TownRevenueBuffPanel.h"
#include "shop/WorldOffers.h"

struct TownRevenueBuffPanelTest : GameTest {};

TEST_F(TownRevenueBuffPanelTest, VideosAddHoursUpToSixAndTheThirdAChest) {
    Start();
    RunUntil([] { return InHarbour(); }, 30);
    TownRevenueBuffPanel::OpenUI(GameType::Town);
    auto isOffered = [] { return Need<Button>(Scenes::Find("TownRevenueBuffPanel"), "Center/Bg/ADBtn")->Interactable(); };
    auto hours = [] { return std::round(WorldOffers::GetLastRevenueADTime(GameType::Town).SecondsSince(TimeUtils::GetDateTime()) / 360) / 10; };
    TownRevenueBuffPanel::ReceiveReward(GameType::Town);
    EXPECT_EQ(hours(), 1);
    EXPECT_TRUE(isOffered());
    WorldOffers::SetLastRevenueADTime(GameType::Town, TimeUtils::GetDateTime().AddSeconds(5.5 * 3600));
    TownRevenueBuffPanel::ReceiveReward(GameType::Town);
    EXPECT_EQ(hours(), 6);
    EXPECT_FALSE(isOffered()) << "another video would bring nothing";
    EXPECT_FALSE(IsOpen("ChestOpenPanel"));
    TownRevenueBuffPanel::ReceiveReward(GameType::Town);
    EXPECT_TRUE(IsOpen("ChestOpenPanel"));
    Mgr::uiMgr()->CloseUntilMainPanel();
    Engine::Run(2);
    Clock::PushCalendar(7200);
    // Less than a day after the chest: videos bring more hours of doubled income, but don't count towards the next chest.
    TownRevenueBuffPanel::ReceiveReward(GameType::Town);
    EXPECT_EQ(hours(), 5);
    TownRevenueBuffPanel::ReceiveReward(GameType::Town);
    TownRevenueBuffPanel::ReceiveReward(GameType::Town);
    EXPECT_FALSE(IsOpen("ChestOpenPanel"));
}
