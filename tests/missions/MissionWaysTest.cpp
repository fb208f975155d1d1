/*
 * Checks that MissionWays opens the panel where a mission can be carried on. One test sends a
 * handmade mission of each listed kind through Go(), the other takes the unfinished missions of
 * the chapters after the first. Both start the game and wait for the harbour before
 * PlayNextChapter(), which changes the loaded player and then loads the scene again.
 */
#include "missions/MissionWays.h"

#include "../../tools/player/GrownChapter.h"
#include "../app/GameTest.h"
#include "framework/scenes/GameSceneManager.h"
#include "missions/MissionManager.h"
#include "missions/MissionModel.h"

using Type = eMissionType;
using Child = eMissionChildType;

struct MissionWaysTest : GameTest {
    PlayerModel& player() { return *DataStatic::player(); }
    // Needs a next chapter. The models are grown and unlocked before the scene changes, so that
    // the harbour is built from their final state.
    void PlayNextChapter() {
        player().ChangeChapter();
        GrowChapter(30);
        player().GetMarketModel()->SetBuildProgress(BuildProgress::Unlock);
        player().GetMarketModel()->SetMoneySelected(3);
        player().GetRestaurantModel()->SetBuildProgress(BuildProgress::Unlock);
        for (const auto& house : player().GetMarketModel()->GetRoomModels()) house->SetBuildProgress(BuildProgress::Unlock);
        Mgr::sceneMgr()->ChangeToScene();
        Engine::Run(10);
        RunUntil(InHarbour, 20);
    }
};

TEST_F(MissionWaysTest, LeadToThePanelThatBringsThemOn) {
    Start();
    RunUntil(InHarbour, 20);
    PlayNextChapter();
    struct {
        Type type;
        Child child;
        int object;
        // Empty for a mission that Go() must refuse with false.
        const char* panel;
    } const ways[] = {
        {Type::UpGrade, Child::Machine, player().GetAllUnlockMachine()[0]->GetMachineId(), "MachinePanel"},
        {Type::UpGradeSecond, Child::Wharf, player().GetAllWharfModel()[0]->GetWharfId(), "ShipDetailPanel"},
        {Type::UpGrade, Child::Manager, -1, "ManagerPanel"},
        {Type::complete, Child::Order, -1, "OrderPanel"},
        {Type::complete, Child::Prop, 6, "ShopPanel"},
        {Type::UnLock, Child::Map, 1, "MapPanel"},
        {Type::UpGrade, Child::Room, player().GetMarketModel()->GetRoomModels()[0]->GetId(), "MarketRoomPanel"},
        {Type::UpGradeSecond, Child::MarketUpgrade, 0, "MarketSellPanel"},
        {Type::complete, Child::MarketComplete, -1, "MarketBuildPanel"},
        {Type::complete, Child::ClaimMarketReward, -1, "MarketCashPanel"},
        {Type::UpGradeSecond, Child::RestaurantUpgrade, -1, "MachinePanel"},
        {Type::complete, Child::RestaurantComplete, -1, ""},
    };
    for (const auto& way : ways) {
        MissionData row;
        row.TargetValue = "1", row.Reward = "3_1";
        row.MissionType = int(way.type), row.MissionChildType = int(way.child), row.ExtParam = way.object;
        std::string panel = way.panel;
        EXPECT_EQ(MissionWays::Go(MissionModel(row)), !panel.empty()) << int(way.child);
        EXPECT_TRUE(panel.empty() || IsOpen(panel)) << panel;
        // Without this, a panel from one row could satisfy the check of the next: two rows expect
        // MachinePanel.
        Mgr::uiMgr()->CloseUntilMainPanel();
        Engine::Run(1);
    }
}

// Of those that are done the game itself says so.
TEST_F(MissionWaysTest, NoMissionOfAnyChapterLeadsNowhere) {
    Start();
    RunUntil(InHarbour, 20);
    while (player().GetNextNormalChapter()) {
        PlayNextChapter();
        // A copy, because opening panels and running the game may change the player's list during
        // the loop.
        for (const MissionInfo& info : std::vector(player().GetNowMissionInfos())) {
            const MissionModel* mission = MissionManager::Inst().GetMissionById(info.MissionId);
            if (!mission || mission->IsFinish()) continue;
            // CanGOTO() is asked first; if it refuses, Go() isn't called and the mission's id is
            // reported.
            EXPECT_TRUE(MissionWays::CanGOTO(*mission, true) && MissionWays::Go(*mission)) << info.MissionId;
            Mgr::uiMgr()->CloseUntilMainPanel();
            Engine::Run(0.3);
        }
    }
}
