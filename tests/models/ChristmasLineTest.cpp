// The Christmas village's factory: machines, wharves, managers and recipes.
#include "../events/christmas/VillageWorld.h"
#include "TestPlayer.h"
#include "core/EvtDispatcher.h"
#include "missions/collection/ChristmasCollectionModel.h"
#include "models/interfaces/IWorlds.h"

// Machine ids are 3 x kind (from 0) + position in the line (from 1). Wharf 1 is open.
class ChristmasLineTest : public PlayerTest {
protected:
    ChristmasLineTest() {
        Start(ShippedTables());
        village.emplace();
    }
    // Opens the machine and returns a reference to the player's own model, so levels that a test
    // sets count in later queries. The id must exist, as the pointer is used unchecked.
    MachineModel& Built(int id) {
        MachineModel& machine = *player().GetChristmasMachineModelById(id);
        machine.SetUnlocked(true);
        return machine;
    }
    // Optional, because a plain member would be constructed before the constructor's body, and so
    // before Start has set up the player's data.
    std::optional<VillageWorld> village;
};

TEST_F(ChristmasLineTest, DerivesProductsFromOpenMachines) {
    EXPECT_EQ(player().GetAllUnlockChristmasSeafood(), std::vector<int>{0});
    EXPECT_EQ(player().GetSpecialMachineMaxLevel(0), 1) << "the level is 1 if no machine is open";
    // Machine 5 is kind 1, position 2 (3 x 1 + 2), and yields product 4, one less than its id. The
    // product 0 above is a fallback that goes once a machine is open.
    MachineModel& squid2 = Built(5);
    EXPECT_EQ(player().GetAllUnlockChristmasSeafood(), std::vector<int>{4});
    // The level 1 is a fallback for a village without open machines, not for a kind without them:
    // with machine 5 open, kind 0 gives 0.
    EXPECT_EQ(player().GetSpecialMachineMaxLevel(0), 0);
    EXPECT_EQ(player().GetSpecialMachineMaxLevel(1), 1);
    EXPECT_TRUE(player().IsUnlockChristmasMachine(1, 2));
    EXPECT_TRUE(player().CanOpenChristmasMachineProductPanel(1, 2));
    squid2.SetIncomeLv(2);
    EXPECT_FALSE(player().CanOpenChristmasMachineProductPanel(1, 2));
}

TEST_F(ChristmasLineTest, PaysForARecipeOnce) {
    ASSERT_EQ(ChristmasCollectionModel::Pages().size(), 3u);
    ChristmasCollectionModel second(SpecialSeafoodType::Squid, 2), third(SpecialSeafoodType::Squid, 3);
    Built(5);
    int gems = player().GetGem();
    EXPECT_TRUE(second.Collect());
    EXPECT_FALSE(second.Collect());
    // The third recipe belongs to machine 6 (3 x 1 + 3), which is still closed.
    EXPECT_FALSE(third.Collect());
    // The gems are compared after all three calls, so a second payment would show up here.
    EXPECT_EQ(player().GetGem() - gems, DicStatic::GetChristmasFishData(2)->SecondProductReward);
    EXPECT_EQ(player().Info().christmasInfo->specialCollectInfos[1].Collect, (std::vector<Flag>{false, true, false}));
    EXPECT_EQ(third.Picture(), "ChristmasSeafoodIcon/seafood_box_1_3_dis");
}

TEST_F(ChristmasLineTest, FindsMachinesWithoutFishAndPossibleUpgrades) {
    MachineModel &mussel = Built(3), &squid1 = Built(4), &squid2 = Built(5);
    squid1.SetSpeedLv(10), squid2.SetSpeedLv(10);  // two boxes for each cycle: the machines need two and four fish
    WharfModel& wharf = *player().GetChristmasWharfById(2);
    EXPECT_EQ(player().GetNeedDialogChristmasMachineId(), std::vector<int>{}) << "missing fish aren't reported while the wharf is closed";
    wharf.SetUnlock(true);
    // The ship's first load covers the two fish of machine 4, but not the four of machine 5.
    EXPECT_EQ(player().GetNeedDialogChristmasMachineId(), std::vector<int>{5});
    wharf.SetCurrentShipAmountLv(3);
    EXPECT_EQ(player().GetNeedDialogChristmasMachineId(), std::vector<int>{});

    BigInteger least = std::min(squid1.GetCurrentIncomeLvUpCost(), squid1.GetCurrentSpeedLvUpCost());
    // Having exactly the price isn't enough for the arrow: it takes one coin more than the cheaper
    // of the two upgrades.
    player().SetChristmasMoney(least, false);
    EXPECT_EQ(player().GetCurrentChristmasArrowMachine(), nullptr);
    player().SetChristmasMoney(least + 1, false);
    EXPECT_EQ(player().GetCurrentChristmasArrowMachine(), &squid1);
    player().SetChristmasMoney(1000000000, false);
    EXPECT_EQ(player().GetCurrentChristmasArrowMachine(), &mussel) << "the best earner";
}

TEST_F(ChristmasLineTest, MatchesManagersWithMachinesAndShips) {
    ManagerModel *forMachine = player().GetManagerById(84), *forShip = player().GetManagerById(89);
    // Machine 6 and wharf 2 are still closed here: managers belong to their places whether or not
    // these are open.
    MachineModel& squid3 = *player().GetChristmasMachineModelById(6);
    EXPECT_EQ(squid3.Manager(), forMachine);
    EXPECT_EQ(player().GetChristmasMachineByManager(forMachine), &squid3);
    EXPECT_EQ(player().GetChristmasWharfById(2)->GetManager(), forShip);
    EXPECT_EQ(player().GetChristmasWharfByManager(forShip), player().GetChristmasWharfById(2));
    EXPECT_EQ(player().GetChristmasWharfByManager(forMachine), nullptr);
    // Managers of machines and ships get cards only once their machine or wharf is open.
    auto isDrawn = [&](ManagerModel* manager) {
        std::vector<ManagerModel*> pool;
        // Pools are filled by rarity, so the manager's own stars choose the pool to search.
        player().DrawnChristmasCardsByRarity(eManagerRarity(manager->GetStar()), pool);
        return std::find(pool.begin(), pool.end(), manager) != pool.end();
    };
    EXPECT_FALSE(isDrawn(forMachine));
    EXPECT_FALSE(isDrawn(forShip));
    squid3.SetUnlocked(true);
    player().GetChristmasWharfById(2)->SetUnlock(true);
    EXPECT_TRUE(isDrawn(forMachine));
    EXPECT_TRUE(isDrawn(forShip));
}

TEST_F(ChristmasLineTest, ShowsABubbleForTheNextMachine) {
    struct : IWorlds {
        GameObject* thing = GameObject::Create("Thing");
        GameObject* MachineObject(GameType, int) override { return thing; }
    } worlds;
    // The service and the game type are set before the coins, because SetChristmasMoney updates
    // the bubble during the call.
    SetService<IWorlds>(&worlds);
    AppStatic().GameType = GameType::Christmas;
    struct : Tracked {
        std::vector<int> ids;
    } shown;
    auto show = [&](const EventArgs& args) { shown.ids.push_back(args.Get<BubbleInfo*>(0)->SId); };
    EvtDispatcher::AddListener(Events::OnAddUnlockTipBubble, {&shown, show});
    // The bubble comes at exactly 150 coins, unlike the upgrade arrow, which needs more than the
    // price.
    player().SetChristmasMoney(149, false);
    EXPECT_EQ(shown.ids, std::vector<int>{});
    player().SetChristmasMoney(150, false);  // a change of the coins updates the bubble
    EXPECT_EQ(shown.ids, std::vector<int>{1});
    Built(1);
    player().SetChristmasMoney(4500, false);
    // The list is never cleared, so a repeated bubble for machine 1 would show up here.
    EXPECT_EQ(shown.ids, (std::vector<int>{1, 2}));
}
