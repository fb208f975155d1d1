// The aquarium's rules, with the game's real tables.
#include "../../models/TestPlayer.h"
#include "core/NumberUtils.h"
#include "core/TimeUtils.h"
#include "data/records/AquariumInfo.h"
#include "data/records/PlayerInfo.h"
#include "data/tables/DicStatic.h"
#include "engine/time/Clock.h"
#include "events/aquarium/AquariumBuildingModel.h"
#include "events/aquarium/AquariumMissionModel.h"
#include "events/aquarium/AquariumSystem.h"
#include "models/OwedRewards.h"
#include "models/interfaces/IAquarium.h"
#include "shop/ShopContents.h"
#include "ui/dialogs/VIPPanel.h"
#include "ui/pieces/EVipType.h"

using Animal = AquariumBiologicalTypes;
using Square = MonopolyRewardTypes;

// Checks dice rolls, rewards, tanks, the coin shop and missions of the aquarium by driving the
// live objects and reading the results back. The helpers look up the record, the model and the
// board on each call, so a test can bind the record again or start the game again and go on with
// the same helpers. A roll has a fixed order: a die is spent and the submarine moves, GetReward()
// settles the square, the owed reward is paid, and SetPlaying(false) ends the roll. Tests that
// check an interruption leave out the later steps on purpose. Tests of missions call Open() first.
struct AquariumRulesTest : PlayerTest {
    void SetUp() override {
        AtGameStart::RunAll();
        Start(tables);
    }
    // Kept for the whole test, because a test calls Start() with the same tables a second time to
    // act as a restart.
    std::shared_ptr<DataSources> tables = ShippedTables();
    AquariumInfo& info() { return player().Info().aquariumInfo; }
    AquariumModel& aquarium() { return AquariumSystem::Inst().GetAquariumModel(); }
    AquariumBoard& board() { return AquariumSystem::Inst().Board(); }
    // Tank ids start at 1, while info().buildings starts at 0, so tank(1) belongs to buildings[0].
    // The pointer is dereferenced unchecked, so the id must exist.
    AquariumBuildingModel& tank(int id) { return *aquarium().GetAquariumBuildingModelById(id); }
    void Open() { info().eventEndTime = TimeUtils::GetDateTime().AddDays(7).ToText(); AppStatic().OpenSailingAdventureIndex = 0; }
    // Rolls and settles the landing like MonopolyManager, without the animations.
    AquariumBoard::Landing Roll() {
        // EXPECT_TRUE rather than ASSERT_TRUE, since GoogleTest allows the ASSERT macros only in
        // functions that return void. A roll without a die is therefore reported, but the steps
        // below still run.
        EXPECT_TRUE(board().ValuedDicePlay());
        AquariumBoard::Landing landing = board().GetReward();
        OwedRewards::Pay(landing.owed);
        // GetReward() leaves the map as it is, so the change of map has to be asked for here once
        // a key is found.
        if (landing.field == Square::Key) board().NextMap();
        board().SetPlaying(false);
        return landing;
    }
    void CutOff() {  // binds the record again, as after a power cut
        Service<IAquarium>().Rebind(info());
        board().SetPlaying(false);
    }
};

TEST_F(AquariumRulesTest, UseFixedResultsForTheFirst14Rolls) {
    EXPECT_EQ(Roll().animal, Animal::Angelfish);
    EXPECT_EQ(info().currentMapId, 1);
    EXPECT_EQ(board().PlayerIndex(), 8) << "the submarine keeps its square on the next map";
    Roll();
    Roll();
    EXPECT_FALSE(board().ValuedDicePlay()) << "a roll needs a die";
    // The test has used up 3 dice so far. These 11 bring the total to the 14 rolls that have fixed
    // results, one for each square in the list below.
    player().SetAquariumDice(11, false);
    for (int place : {6, 1, 10, 2, 6, 12, 5, 9, 2, 6, 13}) {
        Roll();
        EXPECT_EQ(board().PlayerIndex(), place);
    }
    EXPECT_EQ(info().dicePlayedTimes, 14);
}

// A roll takes the die and saves the submarine's new square. The reward of that square is paid once, no matter when the game ends.
TEST_F(AquariumRulesTest, PayEachRollOnceEvenAfterAPowerCut) {
    ASSERT_TRUE(board().ValuedDicePlay());
    CutOff();
    EXPECT_EQ(player().GetAquariumDice(), 2);
    EXPECT_EQ(board().PlayerIndex(), 8);
    ASSERT_TRUE(board().IsLandingOwed());
    EXPECT_EQ(board().GetReward().animal, Animal::Angelfish);
    CutOff();  // the game ends before the player has seen the reward
    EXPECT_FALSE(board().IsLandingOwed());
    // CutOff() alone has to move on to the next map here, because this test calls GetReward()
    // directly and never NextMap().
    EXPECT_EQ(info().currentMapId, 1) << "the next map follows once the animal is unlocked";
    EXPECT_EQ(board().GetReward().coins, 0);

    // Far beyond the 14 rolls with fixed results.
    info().dicePlayedTimes = 99;
    ASSERT_TRUE(board().DicePlay(3));  // the submarine moves to square 11
    AquariumBoard::Landing landing = board().GetReward();
    EXPECT_GT(landing.coins, 0);
    CutOff();
    BigInteger before = player().GetAquariumMoney();
    // Without an argument, Pay() has to find the reward that was still owed when the record was
    // bound again. The second call below must add nothing, so the difference stays at
    // landing.coins.
    OwedRewards::Pay();
    EXPECT_EQ(player().GetAquariumMoney() - before, landing.coins);
    OwedRewards::Pay();
    EXPECT_EQ(player().GetAquariumMoney() - before, landing.coins);
}

// A roll and its reward are saved immediately, so that a restart can't change them.
TEST_F(AquariumRulesTest, SaveARollAndItsRewardImmediately) {
    // Gives the restart below a saved state with 3 dice. Nothing is saved explicitly after the
    // roll, so finding 2 dice later proves that the roll saved itself.
    DataStatic::SaveAllData();
    ASSERT_TRUE(board().ValuedDicePlay());
    Start(tables);
    EXPECT_EQ(player().GetAquariumDice(), 2);
    ASSERT_TRUE(board().IsLandingOwed());
    const Animal found = board().GetReward().animal;
    Start(tables);
    EXPECT_FALSE(board().IsLandingOwed());
    EXPECT_TRUE(aquarium().IsBiologicalTypeUnlocked(found));
}

TEST_F(AquariumRulesTest, AcceptADamagedRecord) {
    // Negative numbers must come back as 0, and a level above the maximum as MaxLv(). The map
    // number 99 must become 1, the map that follows once Angelfish is unlocked.
    info().currentPlayerIndex = info().numberOfThrows = info().dicePlayedTimes = info().buildings[0].lv = -3;
    info().buildings[1].lv = 2147483647;
    info().currentMapId = 99;
    aquarium().UnlockBiologicalType(Animal::Angelfish);
    CutOff();
    EXPECT_EQ(info().currentMapId, 1);
    EXPECT_EQ(board().PlayerIndex(), 0);
    EXPECT_EQ(tank(1).Lv(), 0);
    EXPECT_EQ(tank(2).Lv(), tank(2).MaxLv());
    player().SetAquariumDice(1, false);
    EXPECT_TRUE(board().ValuedDicePlay());
}

TEST_F(AquariumRulesTest, PayCoinsOnTheBoardByTheIncomeOfAllTanks) {
    EXPECT_EQ(board().GetRewardByType(Square::LittleGolden), 10);
    EXPECT_EQ(board().GetRewardByType(Square::Star), 100);
    // With three open tanks, what the board pays depends on the sum of their incomes.
    for (int id : {1, 2, 3}) tank(id).SetLv(24);
    BigInteger all = aquarium().TotalIncome();
    EXPECT_EQ(all, tank(1).GetCurrentIncome() + tank(2).GetCurrentIncome() + tank(3).GetCurrentIncome());
    EXPECT_EQ(board().GetRewardByType(Square::GreatGolden), all * 4);
    // Spins once, so that LastStarValue() and the star's reward below refer to the same result.
    board().GetTurntableValue();
    // A star pays about 0.48 times the total income for each point of LastStarValue(): a value of
    // 5 would give 2.4 times the income. Both sides are multiplied by 100 to stay with whole
    // numbers, so the tolerance of one total income means a hundredth of it in the reward itself.
    EXPECT_NEAR((board().GetRewardByType(Square::Star) * 100).ToDouble(), all.ToDouble() * board().LastStarValue() * 48, all.ToDouble());
    for (int spin = 0; spin < 10; ++spin) {
        // Back to the start, so that 6 steps end on the star at square 6 in each pass.
        info().currentPlayerIndex = 0;
        player().SetAquariumDice(1, false);
        ASSERT_TRUE(board().DicePlay(6));
        const BigInteger paid = board().GetReward().coins;
        EXPECT_EQ(paid, board().GetRewardByType(Square::Star)) << "a star pays the result of its own spin";
        board().SetPlaying(false);
    }
    // A third of the total for three tanks, in whole numbers: the multiplication comes first, so
    // that the division loses little.
    EXPECT_EQ(aquarium().AverageIncome(), all * 3333 / 10000);
    EXPECT_EQ(VIPPanel::RewardOf(EVipType::AquariumCoin, 0), all * 8);
}

// After twenty rolls on one map the key is likely. Cards become casks while no animal can be won.
TEST_F(AquariumRulesTest, MakeTheKeyLikelyAfter20RollsAndReplaceUselessCards) {
    // The using declaration makes WeightOf() callable from the test. This second board is built on
    // the same aquarium, so it sees the rolls made on board().
    struct Weights : AquariumBoard {
        using AquariumBoard::AquariumBoard;
        using AquariumBoard::WeightOf;
    } weights(aquarium());
    EXPECT_EQ(weights.WeightOf(8), 6);
    // 20 rolls to square 7 and 2 to the card on square 5.
    player().SetAquariumDice(22, false);
    auto land = [&](int square) {
        EXPECT_TRUE(board().DicePlay(square));
        AquariumBoard::Landing landing = board().GetReward();
        board().SetPlaying(false);
        // With the submarine back at 0, the number of steps equals the number of the square.
        // land() doesn't pay or change the map, so the count of rolls on this map goes on.
        info().currentPlayerIndex = 0;
        return landing.animal;
    };
    for (int roll = 1; roll <= 20; ++roll) {
        land(7);
        CutOff();  // a restart must not reset the number of rolls
        EXPECT_EQ(weights.WeightOf(8), roll < 20 ? 6 : 200) << "after " << roll << " rolls without a key";
    }

    EXPECT_EQ(board().At(5), Square::FreeCask) << "a card becomes a cask while no animal can be won";
    aquarium().UnlockBiologicalType(Animal::Angelfish);
    // Asked 20 times, so that a random choice between the two companions would show up.
    for (int i = 0; i < 20; ++i) EXPECT_EQ(board().GetCanUnlockAquariumBiologicalTypes(false), Animal::PhoenixFish) << "the first companion is won before the second";
    for (Animal companion : {Animal::PhoenixFish, Animal::ClownFish}) {
        EXPECT_EQ(board().At(5), Square::FishCard);
        // GetReward() inside land() unlocks the animal itself. That is why the second pass finds
        // ClownFish, and why no card is left after it.
        EXPECT_EQ(land(5), companion);
    }
    EXPECT_EQ(board().At(5), Square::FreeCask);
    const MonopolyData& last = DicStatic::Rows<MonopolyData>().back();
    aquarium().SetCurrentMapId(last.Id);
    aquarium().UnlockBiologicalType(Animal(last.MainFishId));
    EXPECT_EQ(board().At(8), Square::Star) << "the last key becomes a star once it is found";
}

TEST_F(AquariumRulesTest, NeedAnimalsToOpenTanksAndForSomeJumps) {
    player().SetAquariumMoney(1000000, false);
    tank(1).OnClickBuild();
    EXPECT_FALSE(tank(1).IsUnlock()) << "the tank needs its main animal";
    EXPECT_EQ(tank(1).MissingAnimal(), Animal::Angelfish);
    aquarium().UnlockBiologicalType(Animal::Angelfish);
    tank(1).OnClickBuild();
    EXPECT_EQ(tank(1).Lv(), 1);
    tank(1).SetLv(24);
    EXPECT_EQ(tank(1).MissingAnimal(), Animal::None);
    tank(1).SetLv(49);
    EXPECT_EQ(tank(1).MissingAnimal(), Animal::PhoenixFish);
    // Exactly the price of the next level, so that coins can't be the reason for the refusal. The
    // same coins must still be there for the second BuyLevel(), which succeeds.
    player().SetAquariumMoney(tank(1).GetCurrentLvUpCost(), false);
    EXPECT_FALSE(tank(1).BuyLevel()) << "the level needs an animal";
    aquarium().UnlockBiologicalType(Animal::PhoenixFish);
    EXPECT_TRUE(tank(1).BuyLevel());
    tank(1).SetLv(99);
    EXPECT_EQ(tank(1).MissingAnimal(), Animal::ClownFish);
}

TEST_F(AquariumRulesTest, KeepCoinsInTheShopUntilAllTanksAreFinished) {
    auto areSold = [] {
        auto sections = ShopContents::Of(GameType::Aquarium).sections;
        // The first row stands for its whole section, so a section must not be empty.
        return std::ranges::any_of(sections, [](const ShopRows& rows) { return rows[0]->ShopItemType() == ShopItemType::AquariumMoney; });
    };
    aquarium().SetCurrentMapId(DicStatic::Rows<MonopolyData>().back().Id);
    // The loop variable hides the fixture's tank(). Each check runs before its tank is finished,
    // so coins must still be sold when a single tank is left.
    for (const auto& tank : aquarium().GetAllAquariumBuildingModel()) {
        EXPECT_TRUE(areSold()) << "tank " << tank->Id() << " isn't finished";
        tank->SetLv(tank->MaxLv());
    }
    EXPECT_FALSE(areSold());
}

TEST_F(AquariumRulesTest, CountProgressForTheCurrentMissionOfEachLine) {
    Open();
    // Writes the shown missions as "id:progress/target", one for each line, so that one comparison
    // covers their order and their numbers.
    auto top = [] {
        std::string all;
        for (EventMission* mission : AquariumSystem::GetTopMissionModels()) all += fmt::format("{}:{} ", mission->GetId(), mission->GetProgressStr());
        return all;
    };
    EXPECT_EQ(top(), "1:0/1 9:0/40 17:0/3 ");
    player().SetAquariumMoney(500, false);  // these coins don't count for mission 18, which follows mission 17
    for (int i = 0; i < 3; ++i) Roll();
    EXPECT_EQ(top(), "1:0/1 9:0/40 17:3/3 ");
    EXPECT_EQ(AquariumSystem::GetAllMissionModels(true).front()->GetId(), 17) << "claimable missions come first";
    int dice = player().GetAquariumDice();
    AquariumMissions::Inst().GetMissionById(17)->OnFinishMission();
    EXPECT_EQ(player().GetAquariumDice(), dice + 4);
    EXPECT_EQ(AquariumSystem::GetAllMissionModels(true).back()->GetId(), 17);
    EXPECT_EQ(top(), "1:0/1 9:0/40 18:0/2K ");
    // Progress follows increases of the balance: 300 more coins count as 300, and the drop to 0
    // changes nothing.
    player().SetAquariumMoney(player().GetAquariumMoney() + 300, false);
    player().SetAquariumMoney(0, false);
    EXPECT_EQ(top(), "1:0/1 9:0/40 18:300/2K ") << "spending coins doesn't reduce the progress";
}

// After the event's days, finished missions can still be claimed, but new progress doesn't count.
TEST_F(AquariumRulesTest, StopMissionsAfterTheLastDay) {
    Open();
    info().eventEndTime = TimeUtils::GetDateTime().AddDays(1).ToText();
    // Tank 1 reaches 40 and completes mission 9, while tank 2 stops at 39, one level short for
    // mission 10.
    for (auto [id, level] : {std::pair(1, 1), {1, 40}, {2, 1}, {2, 39}}) tank(id).SetLv(level);
    // Two days in seconds, which is past the end set to one day from now.
    Clock::PushCalendar(2 * 86400);
    // Level 60 would complete mission 10 if progress still counted.
    for (int id : {1, 2}) tank(id).SetLv(60);
    auto mission = [](int id) -> EventMission& { return *AquariumSystem::GetMissionModel(id); };
    // The first pass checks the state after the new levels, the second one after the calls of
    // CheckProgress() at the end of the first.
    for (int again = 0; again < 2; ++again) {
        EXPECT_TRUE(mission(1).CanGetReward());
        EXPECT_TRUE(mission(9).CanGetReward());
        EXPECT_EQ(mission(10).GetProgressStr(), "39/40");
        // The strip of missions also calls CheckProgress(). After the last day, this call mustn't add progress.
        for (EventMission* shown : AquariumSystem::GetTopMissionModels()) shown->CheckProgress();
    }
}

// The mission before a dice mission must give enough dice for it.
TEST_F(AquariumRulesTest, GiveEnoughDiceForTheNextDiceMission) {
    const auto& rows = DicStatic::Rows<GalleryMissionData>();
    // Starts at 1 because each row is compared with the one before it. This relies on the missions
    // of a line standing one after another in the table.
    for (size_t i = 1; i < rows.size(); ++i) {
        // The first mission of a line, whose name ends with "_1", is skipped, since the row before
        // it belongs to another line. A name ending with "_11" isn't caught by this.
        if (MissionTargetType(rows[i].Type) != MissionTargetType::UseDice || rows[i].MissionLine.ends_with("_1")) continue;
        RewardItem before = RewardItem::GetRewardItem(rows[i - 1].Rewards);
        EXPECT_EQ(before.GetPropInfo().PropId, int(ePropId::AquariumDice)) << rows[i].Id;
        // A mission for 5 dice after a reward of 4 would fail here.
        EXPECT_LE(NumberUtils::ParseBigInteger(rows[i].Value), before.GetPropInfo().PropNum) << rows[i].Id;
    }
}
