/*
 * Checks that a mission leads the player to the panel where it can be carried on. Missions come
 * from handmade table rows or from the player's current chapter, go through
 * MissionNavigation::Go(), and the tests then look at the open panel or at the hand that points to
 * a button. After each mission the panels above the main one are closed, so that a panel left open
 * can't pass for the next result. The last test goes further and presses the build buttons until a
 * mission reaches its goal or its own panel.
 */
#include "missions/MissionNavigation.h"

#include <cstring>
#include <ranges>

#include "../../tools/player/GrownChapter.h"
#include "../app/GameTest.h"
#include "core/NumberUtils.h"
#include "engine/ui/Fingers.h"
#include "framework/scenes/GameSceneManager.h"
#include "missions/MissionManager.h"
#include "missions/MissionModel.h"
#include "missions/MissionValues.h"
#include "models/BuildOrder.h"

using Type = eMissionType;
using Child = eMissionChildType;

struct MissionNavigationTest : HarbourTest {
    PlayerModel& player() { return *DataStatic::player(); }
    // Loads the scene for the current chapter, so it belongs after ChangeChapter() and changes to
    // the models. Ten seconds pass before the wait, so that the old scene isn't taken for the new
    // harbour.
    void Enter() {
        Mgr::sceneMgr()->ChangeToScene();
        Engine::Run(10);
        RunUntil(InHarbour, 20);
    }
    // Presses the button to build in the open panel; false if no such panel is open.
    bool Build() {
        for (const char* way : {"MachineBuildPanel/Root/BuildBtn", "MarketBuildPanel/Bg/Center/Ways/AcceptBtn"}) {
            // The panel's name is the part of the path before the first slash:
            // "MachineBuildPanel/Root/BuildBtn" gives "MachineBuildPanel".
            std::string panel(way, std::strcspn(way, "/"));
            if (!IsOpen(panel)) continue;
            Pointers::Press(*Widget(way));
            Engine::Run(0.5);
            // A panel that stays open fails the test, but the press still counts as built, so the
            // caller's limit can end its loop.
            EXPECT_FALSE(IsOpen(panel)) << way;
            return true;
        }
        return false;
    }
    // Needs a next chapter. Grows it and unlocks the market, its rooms and the restaurant, so that
    // missions about them have something to open. Enter() comes last, because the scene should
    // show the finished models.
    void PlayNextChapter() {
        player().ChangeChapter();
        GrowChapter(30);
        player().GetMarketModel()->SetBuildProgress(BuildProgress::Unlock);
        player().GetMarketModel()->SetMoneySelected(3);
        player().GetRestaurantModel()->SetBuildProgress(BuildProgress::Unlock);
        for (const auto& house : player().GetMarketModel()->GetRoomModels()) house->SetBuildProgress(BuildProgress::Unlock);
        Enter();
    }
};

TEST_F(MissionNavigationTest, OpensThePanelThatFitsAMission) {
    PlayNextChapter();
    struct {
        Type type;
        Child child;
        int object;
        // Empty if Go() must refuse the mission.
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
        row.TargetValue = "1";
        row.Reward = "3_1";
        row.MissionType = int(way.type);
        row.MissionChildType = int(way.child);
        row.ExtParam = way.object;
        std::string panel = way.panel;
        // Go() must return true exactly for the rows with a panel. The row for RestaurantComplete
        // has none, so it expects false.
        EXPECT_EQ(MissionNavigation::Go(MissionModel(row)), !panel.empty()) << int(way.child);
        EXPECT_TRUE(panel.empty() || IsOpen(panel)) << panel;
        Mgr::uiMgr()->CloseUntilMainPanel();
        Engine::Run(1);
    }
}

// Each panel in this test has several upgrades. The hand points at the upgrade that the mission is about.
TEST_F(MissionNavigationTest, ShowsAHandAtTheButtonUntilItIsPressed) {
    PlayNextChapter();
    // A one with 30 zeros, so that no upgrade button lacks the money when it is pressed.
    player().AddCoins(GameType::Normal, NumberUtils::ParseBigInteger("1" + std::string(30, '0')));
    WharfModel& wharf = *player().GetAllWharfModel()[0];
    wharf.SetCurrentShipLv(2), wharf.SetCurrentShipAmountLv(2);
    const std::string machine = "MachinePanel/Root/ContentLygp/MachineItem", ship = "ShipDetailPanel/Root/ContentLygp/ShipDetailItem";
    struct {
        Child child;
        int object;
        std::string rows[2];  // rows for missions of type UpGrade and of type UpGradeSecond
    } const ways[] = {
        {Child::Machine, player().GetAllUnlockMachine()[0]->GetMachineId(), {machine + "1", machine + "2"}},
        {Child::RestaurantUpgrade, -1, {machine + "1", machine + "2"}},
        {Child::Wharf, wharf.GetWharfId(), {ship + "1", ship + "2"}},
        {Child::MarketUpgrade, 0, {"MarketSellPanel/MainBg/Bottom/Content/MarketItem1", "MarketSellPanel/MainBg/Bottom/Content/MarketItem2"}},
        {Child::Room, player().GetMarketModel()->GetRoomModels()[0]->GetId(), {"MarketRoomPanel/MainBg/Bottom/Content/MarketRoomItem", "MarketRoomPanel/MainBg/Bottom/Content/MarketRoomItem1"}},
    };
    // The number of the row chooses both the mission's type and the button that should have the
    // hand: 0 stands for UpGrade, 1 for UpGradeSecond. So 1 - row is the upgrade that must have no
    // hand.
    for (const auto& way : ways)
        for (int row : {0, 1}) {
            SCOPED_TRACE(way.rows[row]);
            MissionData task;
            // So high that one press doesn't finish the mission. The hand must go because of the
            // press itself.
            task.TargetValue = "1000";
            task.Reward = "3_1";
            task.MissionType = int(row ? Type::UpGradeSecond : Type::UpGrade);
            task.MissionChildType = int(way.child);
            task.ExtParam = way.object;
            ASSERT_TRUE(MissionNavigation::Go(MissionModel(task)));
            Engine::Run(3);
            // Finds the hand by its path on each call, so no object is kept across the press.
            auto hasHand = [&](int at) { return Widget(way.rows[at] + "/Layout/Hand")->ActiveInHierarchy(); };
            EXPECT_TRUE(hasHand(row));
            EXPECT_FALSE(hasHand(1 - row));
            Pointers::Press(*Widget(way.rows[row] + "/Layout/Btn"));
            Engine::Run(0.1);
            EXPECT_FALSE(hasHand(row));
            Mgr::uiMgr()->CloseUntilMainPanel();
            Engine::Run(1);
        }
}

// Skips finished missions, because their buttons claim the reward instead of opening a panel.
TEST_F(MissionNavigationTest, OpensAPanelForUnfinishedMissionsOfLaterChapters) {
    // Each pass moves on before it checks, so the first chapter is left out and the last one is
    // included.
    while (player().GetNextNormalChapter()) {
        PlayNextChapter();
        // Works on a copy, because the game runs inside the loop and may change the player's own
        // list.
        for (const MissionInfo& info : std::vector(player().GetNowMissionInfos())) {
            const MissionModel* mission = MissionManager::Inst().GetMissionById(info.MissionId);
            if (!mission || mission->IsFinish()) continue;
            EXPECT_TRUE(MissionNavigation::CanGOTO(*mission, true) && MissionNavigation::Go(*mission)) << info.MissionId;
            Mgr::uiMgr()->CloseUntilMainPanel();
            Engine::Run(0.3);
        }
    }
}

// If a mission's object can't be built yet, the mission first leads to everything that must be built before it, one thing after another.
TEST_F(MissionNavigationTest, LeadsToEverythingThatMustBeBuiltFirst) {
    // Limits the buildings for one mission, so that a mission that leads from one to the next
    // without end fails instead of hanging the test.
    constexpr int Things = 40;
    for (;;) {
        // Repeated in each chapter, because coins belong to a chapter and don't come along to the
        // next.
        player().AddCoins(GameType::Normal, NumberUtils::ParseBigInteger("1" + std::string(40, '0')));
        player().AddProp(PropInfo::GetNew(int(ePropId::Gem), 10000), false);
        std::vector<MissionInfo> infos = player().GetNowMissionInfos();
        // Starts with the last missions, while the things that they depend on aren't built yet. In
        // the usual order the earlier missions would already have built many of them.
        for (const MissionInfo& info : std::views::reverse(infos)) {
            const MissionModel& mission = *MissionManager::Inst().GetMissionById(info.MissionId);
            // A mission without a reached value counts as 0.
            auto isReached = [&mission] { return BigInteger(ReachedValue(mission).value_or(0)) >= mission.MaxValue(); };
            int built = 0;
            while (!isReached() && built < Things) {
                EXPECT_TRUE(MissionNavigation::CanGOTO(mission, true) && MissionNavigation::Go(mission)) << info.MissionId;
                Engine::Run(0.3);
                // No build panel is open, so the mission has led to its own panel, or nowhere. The
                // check after the loop tells these apart.
                if (!Build()) break;
                ++built;
            }
            EXPECT_LT(built, Things) << info.MissionId;
            // For a machine that is unlocked, the first place to build must be its own. Another
            // one would mean that something before it was skipped.
            for (MachineModel* machine : player().GetAllUnlockMachine()) EXPECT_TRUE(BuildOrder::First(machine) == BuildOrder::Site(machine)) << info.MissionId;
            // Either the goal is reached or a panel lies above the main one, where the player can
            // go on.
            EXPECT_TRUE(isReached() || !Mgr::uiMgr()->TopLayerIsMainPanel()) << info.MissionId;
            Mgr::uiMgr()->CloseUntilMainPanel();
            Engine::Run(0.3);
        }
        // Stands after the missions, so that those of the last chapter are checked before the loop
        // ends.
        if (!player().GetNextNormalChapter()) break;
        player().ChangeChapter();
        Enter();
    }
}
