// The harbour's economy: prices, incomes, levels and stars, and the order in which upgrades are reported.
#include "TestPlayer.h"
#include "Witness.h"
#include "core/SeafoodActionCaller.h"
#include "data/records/BuffInfo.h"
#include "models/interfaces/IPanels.h"
#include "models/interfaces/ITowns.h"

using Lines = std::vector<std::string>;

TEST_F(PlayerTest, ANewPlayerStartsInTheFirstChapter) {
    Start(ShippedTables());
    // The second round checks the same values after saving and loading, so nothing of a new
    // player's state may get lost or be given twice.
    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(player().GetGem(), 20);
        EXPECT_EQ(player().GetCurrentNormalChapter()->GetId(), -1);
        std::vector<int> ids, open, machines;
        for (ChapterModel* chapter : player().GetAllChapter()) {
            ids.push_back(chapter->GetId());
            if (chapter->IsUnlocked()) open.push_back(chapter->GetId());
        }
        EXPECT_EQ(ids, (std::vector<int>{-1, 0, 1, 2, 3, 4, 5}));
        EXPECT_EQ(open, std::vector<int>{-1});
        EXPECT_EQ(player().GetAllRooms().size(), 1u);
        for (MachineModel* model : player().GetCurrentNormalChapter()->GetAllMachine()) machines.push_back(model->GetMachineId());
        // Ids 3 and 6 are missing, because the first chapter has no third machine in a line.
        EXPECT_EQ(machines, (std::vector<int>{1, 2, 4, 5}));
        std::vector<int> wharfs;
        for (WharfModel* wharf : player().GetAllWharfModel()) wharfs.push_back(wharf->GetWharfId());
        EXPECT_EQ(wharfs, (std::vector<int>{1, 2}));
        DataStatic::SaveAllData();
        DataStatic::Init();
    }
}

TEST_F(PlayerTest, AMachinesIncomeAndPricesFollowItsTable) {
    Start();
    MachineModel& m = machine();
    m.SetIncomeLv(24);
    EXPECT_EQ(m.GetCurrentIncomeLvUpCost(), BigInteger(8586));  // three times the price, because the income jumps at level 25
    m.SetIncomeLv(25);
    EXPECT_EQ(m.GetCurrentIncomeLvUpCost(), BigInteger(3291));
    m.SetSpeedLv(10);
    // The manager needs a card and a level before the income is read, since both belong to the
    // state that the expected 890 is computed for.
    m.Manager()->SetUsedCardNum(1);
    m.Manager()->SetLv(1);
    EXPECT_EQ(m.GetCurrentIncome(), BigInteger(890));
    EXPECT_FLOAT_EQ(m.GetCurrentSpeed(), 5);
    // A cycle takes 5 seconds, so a minute has 12 of them: 12 x 890 = 10680.
    EXPECT_EQ(m.GetCurrentIncomePerMin(), BigInteger(10680));
    player().AddBuff(BuffInfo::GetNew(BuffType::Accel, 60), true);  // doubles the speed of machines
    EXPECT_EQ(m.GetCurrentIncomePerMin(), BigInteger(21360));
}

TEST_F(PlayerTest, ATownLowersPricesAndRaisesIncome) {
    auto tables = Tables();
    tables->m_TownData.emplace_back().TownId = 1;
    Start(tables);
    EXPECT_EQ(machine().GetCurrentIncomeLvUpCost(), BigInteger(115));
    EXPECT_EQ(machine().GetCurrentSpeedLvUpCost(), BigInteger(60));
    EXPECT_EQ(machine().GetCurrentIncome(), BigInteger(22));
    struct Towns : ITowns {
        bool HasTowns() override { return true; }
        // The discount is a share taken off the price, here a quarter, while the other bonuses are
        // factors, here 2.
        float GetBuff(size_t, TownBuffType type, int) override { return type == TownBuffType::MachineUpgradeDiscount ? 0.25f : 2; }
    } towns;
    // The service arrives after the prices were read once, so they must be computed on each call
    // and not kept from the first one.
    SetService<ITowns>(&towns);
    // 115 x 0.75 = 86.25, and the fraction is dropped.
    EXPECT_EQ(machine().GetCurrentIncomeLvUpCost(), BigInteger(86));
    // The order of rounding matters: 50 x 0.75 = 37.5 becomes 37, and 1.2 x 37 = 44.4 becomes 44.
    // A discount on the final price of 60 would give 45.
    EXPECT_EQ(machine().GetCurrentSpeedLvUpCost(), BigInteger(44));  // 1.2 x 37: the discount lowers the base price from 50
    EXPECT_EQ(machine().GetCurrentIncome(), BigInteger(44));
}

TEST_F(PlayerTest, AMachinesLevelsFollowItsTable) {
    Start();
    // The rows lie on both sides of the steps. The fish needed are the product's level times the
    // boxes for each cycle: 1 x 2 at income level 99, 2 x 2 at level 100 and 3 x 3 at level 300.
    struct {
        int income, speed, product, needs, mesh, gems, managerLv;
    } cases[] = {
        {1, 1, 1, 1, 0, 20, 1},      {24, 9, 1, 1, 0, 20, 1},   {99, 24, 1, 2, 0, 50, 3},
        {100, 24, 2, 4, 0, 50, 3},   {300, 25, 3, 9, 1, 50, 3},  {500, 50, 3, 9, 2, 50, 3},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.income);
        machine().SetIncomeLv(c.income);
        machine().SetSpeedLv(c.speed);
        EXPECT_EQ(machine().GetCurrentLv(), c.product);
        EXPECT_EQ(machine().GetNeedFishCount(), c.needs);
        EXPECT_EQ(machine().GetMeshIndex(), c.mesh);
        EXPECT_EQ(machine().GetNextEvolDiamond(), c.gems);
        EXPECT_EQ(machine().GetNextNeedManagerLv(), c.managerLv);
    }
    // This relies on the last row, which leaves the machine at income level 500 and speed level
    // 50.
    EXPECT_TRUE(machine().IsIncomeLvMax() && machine().IsSpeedLvMax());
}

TEST_F(PlayerTest, ALevelCostsTheShownCoinsAndASpeedJumpOnlyGems) {
    Start();
    player().SetMoney(1000, false), player().SetChristmasMoney(1000, false), player().SetGem(100);
    // From level 8, the three purchases of speed lead to 9, 10 and 11, so the second one is the
    // jump.
    machine().SetSpeedLv(8);
    // The amounts are what is left after each row, not the price. The jump to speed level 10 takes
    // 20 gems and leaves the coins at 860, although a price of 70 is passed in.
    struct {
        GameType world;
        OperationType type;
        int coins, christmasCoins, gems;
    } cases[] = {
        {GameType::Normal, OperationType::InCome, 930, 1000, 100},
        {GameType::Normal, OperationType::Speed, 860, 1000, 100},
        {GameType::Normal, OperationType::Speed, 860, 1000, 80},
        {GameType::Normal, OperationType::Speed, 790, 1000, 80},
        {GameType::Christmas, OperationType::InCome, 790, 930, 80},
    };
    for (auto& c : cases) {
        // The world decides which coins are spent: in the last row the normal coins stay at 790
        // and the Christmas coins fall from 1000 to 930.
        AppStatic().GameType = c.world;
        machine().BuyLevel(c.type, 70);
        SCOPED_TRACE(machine().GetCurrentSpeedLv());
        EXPECT_EQ(player().GetMoney(), c.coins);
        EXPECT_EQ(player().GetChristmasMoney(), c.christmasCoins);
        EXPECT_EQ(player().GetGem(), c.gems);
    }
    // The income level rose twice from 1, and the speed level three times from 8.
    EXPECT_EQ(std::pair(machine().GetCurrentIncomeLv(), machine().GetCurrentSpeedLv()), std::pair(3, 11));
}

TEST_F(PlayerTest, AMachinesUpgradeIsReportedInOrder) {
    Start();
    Witness witness;
    witness.Listen(Events::OnMachineUpgrade, "upgrade");
    witness.Listen(Events::OnMachineSpeedEvol, "evolution");
    // This listener also notes the level at the time of the event. The 50 it hears shows that the
    // new level is set before anyone is told.
    EvtDispatcher::AddListener(Events::OnMachineIncomeEvol, {&witness, [&](const EventArgs& args) {
                                                                 witness.Hear(fmt::format("evolution {} {}", args.Get<int>(0), args.Get<MachineModel*>(1)->GetCurrentIncomeLv()));
                                                             }});
    auto hear = [&](int id, int lv) { witness.Hear(fmt::format("callback {} {}", id, lv)); };
    SeafoodActionCaller::Instance().OnMachineIncomeUpgrade.Add({&witness, hear});
    SeafoodActionCaller::Instance().OnMachineSpeedUpgrade.Add({&witness, hear});

    // Level 50 is a jump. Analytics come first, then the events, the piggy bank and the sound, and
    // the missions and the sailing adventure follow after the callbacks.
    machine().SetIncomeLv(50);
    EXPECT_EQ(witness.Heard(), (Lines{R"(LVL_Upgrade_Machine1 {"MachineLv":50,"ManagerLv":0})", "upgrade 1", "evolution 1 50", "piggy bank 10", "sound Evolve",
                                      "callback 1 50", "reach UpGrade Machine 1: 50", "sailing 1"}));
    machine().SetSpeedLv(25);
    EXPECT_EQ(witness.Heard(), (Lines{R"(LVL_UpgradeSpeed_Machine1 {"SpeedLv":25})", "upgrade 1", "evolution 1", "piggy bank 10", "sound Evolve",
                                      "callback 1 25", "reach UpGradeSecond Machine 1: 25", "sailing 1"}));
    // An ordinary level has no analytics, evolution, piggy bank or sound, but the rest keeps its
    // order.
    machine().SetIncomeLv(51);
    EXPECT_EQ(witness.Heard(), (Lines{"upgrade 1", "callback 1 51", "reach UpGrade Machine 1: 51", "sailing 1"}));

    witness.missionsFail = true;  // the missions fail, but the level is still set
    machine().SetIncomeLv(52);
    EXPECT_EQ(machine().GetCurrentIncomeLv(), 52);
    // SetIncomeLv returns normally when the missions fail, but SetSpeedLv passes the exception on
    // to its caller. In both cases the steps after the missions are left out, so no sailing is
    // heard.
    EXPECT_THROW(machine().SetSpeedLv(26), std::runtime_error);
    EXPECT_EQ(witness.Heard(), (Lines{"upgrade 1", "callback 1 52", "upgrade 1", "callback 1 26"}));
}

TEST_F(PlayerTest, BuildingIsReportedAndPaid) {
    Start();
    Witness witness;
    witness.Listen(Events::OnMachineUnlock, "machine");
    witness.Listen(Events::OnWharfUnlock, "wharf");
    witness.Listen(Events::OnMainMoneyChange, "paid", 0);
    EXPECT_EQ(machine(2).PreMachineModel(), &machine(1));
    // The first machine of a line has none before it, so callers must expect a null pointer.
    EXPECT_EQ(machine(1).PreMachineModel(), nullptr);
    machine(2).OnClickBuild();
    // The machine is reported as open before the payment is, so a listener for the unlocking comes
    // before the one for the coins.
    EXPECT_EQ(witness.Heard(), (Lines{R"(wq_machine_unlock {"chapter":"0","production_line":"1","machine":"2"})", "machine 2", "sound getMoney", "paid"}));
    WharfModel& wharf = *player().GetWharfById(2);
    wharf.OnClickBuild();
    EXPECT_EQ(witness.Heard(), (Lines{"wharf 2", "count UnLock Wharf 2", R"(LVL_Unlock_Wharf {"WharfId":2,"GameTime":0})", "sound getMoney", "paid"}));
    EXPECT_TRUE(machine(2).IsUnlocked() && wharf.IsUnlock());
    EXPECT_EQ(player().GetMoney(), BigInteger(700));
}

TEST_F(PlayerTest, AutomaticIncomePlaysCoinsEveryThreeSeconds) {
    Start();
    Witness witness;
    // Reading the witness also empties it, so this gives the number of sounds since the last call.
    auto coinSounds = [&] { return witness.Heard().size(); };
    // 60 steps of half a second are 30 seconds, which gives about ten sounds at one in three
    // seconds. Nine are accepted, too, as the count depends on where the intervals begin and end.
    for (int i = 0; i < 60; ++i) {  // coins arrive every half second
        player().AddCoins(GameType::Normal, 5);
        Engine::Run(0.5);
    }
    size_t heard = coinSounds();
    EXPECT_GE(heard, 9u);
    EXPECT_LE(heard, 10u);
    // No time passes in this loop, yet all six calls are heard: payments and coins added with the
    // flag don't wait for the three seconds.
    for (int i = 0; i < 3; ++i) player().AddCoins(GameType::Normal, -5), player().AddCoins(GameType::Normal, 5, true);
    EXPECT_EQ(coinSounds(), 6u);
}

TEST_F(PlayerTest, AMachineForgetsItsObjectWhenThatIsDestroyed) {
    Start();
    // Registers itself with the machine but never signs off. The machine has to notice the end of
    // the object through Tracked.
    struct Thing : Tracked, ICameraTargetFinder<UpgradeItemHandler> {
        MachineModel& model;
        explicit Thing(MachineModel& model) : model(model) { model.Register(this); }
        GameObject* GetCurrentTarget() override { return nullptr; }
        ICameraTargetFinder* GetNextTarget() override { return this; }
        ICameraTargetFinder* GetPrevTarget() override { return this; }
        UpgradeItemHandler* GetData() override { return &model; }
    };
    {
        // The inner block destroys the object before the last check, which would otherwise find a
        // pointer to a dead object.
        Thing thing(machine());
        EXPECT_EQ(machine().GetCameraTargetFinder(), &thing);
    }
    EXPECT_EQ(machine().GetCameraTargetFinder(), nullptr);
}

TEST_F(PlayerTest, AShipsLoadFollowsItsTable) {
    Start();
    WharfModel& wharf = *player().GetWharfById(1);
    // The appearance counts the jumps passed so far: at level 10 these are 5 and 10, at level 25
    // also 20. No jump lies above 25, so the next one is given as 25 itself. The row for level 0
    // comes last to show that values also go down again.
    struct {
        int level, appearance, next, current, fish;
        const char* price;
    } cases[] = {{4, 0, 5, 0, 9, "30"}, {10, 2, 20, 10, 9, "30"}, {25, 3, 25, 20, 9, "1"}, {0, 0, 5, 0, 3, "10"}};
    for (auto& c : cases) {
        SCOPED_TRACE(c.level);
        wharf.SetCurrentShipAmountLv(c.level);
        EXPECT_EQ(wharf.GetCurrentShipAppearanceLv(), c.appearance);
        EXPECT_EQ(wharf.GetNextShipAppearanceJumpLv(), c.next);
        EXPECT_EQ(wharf.GetCurrentShipAppearanceJumpLv(), c.current);
        EXPECT_EQ(wharf.GetFishAmount(), c.fish);
        EXPECT_EQ(wharf.GetShipCurrentAmountLvUpCost().ToString(), c.price);
    }
    wharf.SetCurrentShipAmountLv(25);
    player().SetMoney(100, false);
    // The argument is the price: 100 - 1 = 99.
    wharf.OnAmountUpgrade(1);  // at the highest level, the price is still paid
    EXPECT_EQ(wharf.GetAmountLv(), 25);
    EXPECT_EQ(player().GetMoney(), BigInteger(99));
}

TEST_F(PlayerTest, AShipsSpeedDependsOnItsLevelAndManager) {
    auto tables = Tables();
    // The first number is the factor without a level, the list holds the factors from level 1 on.
    // So the ship's manager gives 0.5 and then 1.2, the captain 1 and then 1.5.
    Teach(*tables, eManagerType::Ship, SkillType::ShipSpeed, 0.5f, {1.2f});
    Teach(*tables, eManagerType::SailingCaptain, SkillType::SailingCaptainSpeed, 1, {1.5f});
    Start(tables);
    WharfModel& wharf = *player().GetWharfById(1);
    // Level 0 is treated like level 1. The loop leaves the ship at level 9 with speed 2, on which
    // the next checks build.
    for (auto [level, speed] : {std::pair(0, 1.0f), {1, 1.0f}, {2, 2.0f}, {9, 2.0f}}) {
        wharf.SetCurrentShipLv(level);
        EXPECT_FLOAT_EQ(wharf.GetCurrentShipSpeed(), speed) << level;  // the manager's factor of 0.5 counts as 1
    }
    wharf.GetManager()->SetLv(1);
    // Speed 2 x 1.2 from the manager. The captain's 1.5 is then multiplied on top: 2.4 x 1.5 =
    // 3.6.
    EXPECT_EQ(wharf.GetGenerateTimes(), "2.4");
    player().GetManagerAt(eManagerType::SailingCaptain, 0)->SetLv(1);
    EXPECT_EQ(wharf.GetGenerateTimes(), "3.6") << "the captain of the sailing adventure makes all ships faster";
    // More fish are unloaded faster. The time falls in steps: 3 seconds for 5 fish, 2 for 6 to 12,
    // and 1 for 13.
    for (auto [fish, seconds] : {std::pair(5, 3), {6, 2}, {12, 2}, {13, 1}}) EXPECT_EQ(wharf.GetCurrentFishSpeed(fish), seconds) << fish;

    // Created only here, so the level changes in the loop above aren't among the reports.
    Witness witness;
    witness.Listen(Events::OnShipLvChange, "ship");
    wharf.SetCurrentShipLv(3);
    wharf.SetCurrentShipAmountLv(2);
    EXPECT_EQ(witness.Heard(), (Lines{"ship 1", R"(LVL_Upgrade_Ship1 {"Lv":3})", "reach UpGradeSecond Wharf 1: 3", "ship 1", R"(LVL_Upgrade_ShipAmount1 {"Lv":2})", "reach UpGrade Wharf 1: 2"}));
    EXPECT_EQ(wharf.GetShipCurrentLvUpCost(), BigInteger(121));
}

TEST_F(PlayerTest, TheFirstChapterHasNoThirdLineOrThirdMachines) {
    Start();
    for (int chapter : {-1, 0}) {
        RoomInfo info;
        info.RoomId = 1;
        info.chapterId = chapter;
        // In chapter -1 only wharf 3 is dropped. Wharf 6 stays, although it is a multiple of 3,
        // too.
        for (int id : {3, 4, 6}) info.WharfInfos.emplace_back().wharfId = id;
        // Each pair is an id and a place counted from 0. In chapter -1, machine 1 is dropped for
        // its place 2 and machine 6 for its id, as it stands at place 0. Only machine 2 passes
        // both tests.
        for (auto [id, place] : {std::pair(1, 2), {2, 1}, {6, 0}}) {
            MachineInfo& machine = info.Machines.emplace_back();
            machine.dataId = id;
            machine.positionId = place;
        }
        // The room works on this record and not on a copy, so what ClearExtraInfo removes is
        // missing from info as well. The record has to outlive the room.
        RoomModel room(info);
        room.ClearExtraInfo();
        EXPECT_EQ(info.WharfInfos.size(), chapter == -1 ? 2u : 3u);
        EXPECT_EQ(info.WharfInfos[0].wharfId, chapter == -1 ? 4 : 3);
        EXPECT_EQ(room.GetAllWharfModel().size(), info.WharfInfos.size());
        EXPECT_EQ(room.GetAllMachines().size(), chapter == -1 ? 1u : 3u);
        EXPECT_EQ(room.GetMachineById(2), room.GetAllMachines()[chapter == -1 ? 0 : 1].get());
    }
    RoomUnlcokCost price = player().GetAllRooms()[0]->GetUnlockCost(), mine{100, 5};  // the price is 50 coins and 6 stars
    // Costs are compared resource by resource. 100 coins are more than 50, but 5 stars are fewer
    // than 6, so neither side is greater or equal. A failed >= therefore doesn't imply <=.
    EXPECT_FALSE(mine >= price || mine <= price || mine == price);
    EXPECT_TRUE((RoomUnlcokCost{100, 6} >= price));
}

TEST_F(PlayerTest, StarsComeOneByOneAndPayOnce) {
    Start();
    struct Panels : IPanels {
        std::string opened;
        void OpenStarReward(const std::vector<PropInfo>& props, int star) override {
            opened += fmt::format("{} for star {}, ", props.size(), star);
            // The second star's panel fails on purpose. The star must be counted nevertheless, and
            // the exception must not leave AddStarExp.
            if (star == 2) throw std::runtime_error("no panel");
        }
    } panels;
    SetService<IPanels>(&panels);
    Witness witness;
    witness.Listen(Events::OnStarAdd, "star", 0);
    witness.Listen(Events::OnStarExAdd, "experience", 0);
    ChapterModel& chapter = *player().GetCurrentNormalChapter();
    chapter.AddStarExp(9);
    EXPECT_FLOAT_EQ(chapter.GetStarProgress(), 0.9f);
    // The first star needs 10 points, so 9 + 1 reaches it. The star is reported before the
    // experience that brought it.
    chapter.AddStarExp(1);
    EXPECT_EQ(chapter.GetStarNum(), 1);
    EXPECT_EQ(witness.Heard(), (Lines{"experience", "star", "experience"}));
    chapter.AddStarExp(15);
    // Points beyond a star count towards the next: the total is 25, of which 10 are used up, and
    // 15 of the 20 for star 2 remain.
    EXPECT_EQ(chapter.GetCurStarExp(), 15);
    EXPECT_EQ(chapter.GetCurStarMaxExp(), 20);
    // One call gives at most one star, however many points it brings. The remaining stars come
    // with the calls that add 0 below.
    chapter.AddStarExp(1000);
    EXPECT_EQ(chapter.GetStarNum(), 2);
    EXPECT_EQ(panels.opened, "2 for star 1, 1 for star 2, ");
    for (int i = 0; i < 3; ++i) chapter.AddStarExp(0);
    EXPECT_TRUE(chapter.IsStarMax());
    EXPECT_EQ(chapter.GetStarProgress(), 1);
    witness.Heard();
    chapter.AddStarExp(5);
    EXPECT_EQ(witness.Heard(), Lines{});
    // 9 + 1 + 15 + 1000 = 1025. The last 5 points are missing, as nothing is added or reported
    // after the highest star.
    EXPECT_EQ(chapter.GetChapterInfo().StarExperience, 1025);
}

TEST_F(PlayerTest, AChapterKeepsBeltEnergyAndJewelBoxes) {
    Start();
    ChapterModel& chapter = *player().GetChapterById(1);
    ChapterInfo& info = chapter.GetChapterInfo();
    // An empty list and a negative number stand for missing values. UpdateInfo fills them with six
    // full belts and three boxes.
    info.BeltEnerge.clear();
    info.FixedBoxNum = -1;
    chapter.UpdateInfo(false);
    EXPECT_EQ(info.BeltEnerge, std::vector<float>(6, 100));
    // Reading an index beyond the end gives 0 and also extends the list. Index 8 turns six entries
    // into nine, which is why three zeros follow in the next expectation.
    EXPECT_EQ(chapter.GetBeltEnerge(WharfIndex(8)), 0);
    chapter.SetBeltEnerge(player().GetWharfById(1)->GetWharfIndex(), 7);
    EXPECT_EQ(info.BeltEnerge, (std::vector<float>{7, 100, 100, 100, 100, 100, 0, 0, 0}));
    // A negative index can't be reached by extending the list, so it throws.
    EXPECT_THROW(chapter.GetBeltEnerge(WharfIndex(-1)), std::out_of_range);
    EXPECT_EQ(chapter.GetFixedBoxNum(), 3);
    // Five steps down from 3 end at 0 and not at -2.
    for (int i = 0; i < 5; ++i) chapter.ReduceFixedBoxNum();
    EXPECT_EQ(chapter.GetFixedBoxNum(), 0);
    chapter.AddMissionTrackInfo(7);
    chapter.AddMissionTrackInfo(7);
    EXPECT_EQ(chapter.GetMissionTracks().size(), 1u);
}

TEST_F(PlayerTest, PricesAreReadAndInvalidOnesRejected) {
    CostRes stars("3:5");
    EXPECT_EQ(stars.GetRes(eRes::Star), BigInteger(5));
    EXPECT_EQ(stars.GetRes(eRes::Money), BigInteger(0));
    // A resource that isn't in the price reads as 0, so only ContainKey tells a missing one from a
    // price of nothing.
    EXPECT_FALSE(stars.ContainKey(eRes::Gem));
    // Rejected are a missing resource or separator, an unknown resource, a wrong separator, the
    // same resource twice and a comma at the end.
    for (const char* text : {"", "5", ":5", "x:5", "1;5", "1:5,1:6", "1:5,"}) EXPECT_THROW(CostRes{text}, std::invalid_argument) << text;
    Start();
    auto rewards = player().GetCurrentNormalChapter()->GetUnlockReward();
    // An assertion, because the test must stop here before it reads entries that don't exist.
    ASSERT_EQ(rewards.size(), 2u);
    EXPECT_EQ(rewards[0].GetBigPropNum(), BigInteger(1000));
    EXPECT_EQ(rewards[1].PropId, 3);
}
