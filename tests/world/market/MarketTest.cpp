/*
 * Plays the fish market of a town frame by frame and checks how crates, customers and money move.
 * Crates go from the warehouse by forklift to the yard, from there by porter to the shelves, and
 * leave with residents, who add bundles to the heap of money. The counts live in the market's
 * model, which outlasts the scene objects: a test usually writes the model, calls BuildAnew so
 * that the new objects start from it, and then steps the engine. Hear must be called before the
 * event that it should catch.
 */
#include "../production/FactoryTest.h"
#include "core/pools/GameObjectPool.h"
#include "engine/assets/Template.h"
#include "engine/render/WorldPictures.h"
#include "missions/OrderManager.h"
#include "models/WarehouseModel.h"
#include "models/interfaces/ITutorials.h"
#include "ui/pieces/EVipType.h"
#include "world/logistics/CrateStackCom.h"
#include "world/logistics/MarketForkliftCom.h"
#include "world/logistics/PorterCom.h"
#include "world/logistics/WareHouseCom.h"
#include "world/logistics/WareHouseHeapCom.h"
#include "world/market/CommunityCom.h"
#include "world/market/MarketMainCom.h"
#include "world/market/MarketManagerCom.h"
#include "world/market/MarketRoomCom.h"
#include "world/market/ResidentCom.h"
#include "world/visitors/DolphinCom.h"

using enum SeafoodType;

// The town of the second chapter, or of a later one, with its warehouse and the shipped tables, but with these values: a sale takes 6
// seconds, a crate of salmon brings 120, and the shelves of a line hold 30 crates.
class MarketTest : public FactoryTest {
protected:
    // Changes the shipped rows in place, so that the numbers expected below don't move when the
    // shipped balance does.
    static std::shared_ptr<DataSources> Tables() {
        auto tables = ShippedTables();
        for (SkillData& skill : tables->m_SkillData)
            if (skill.Type == int(SkillType::MarketSellTime)) skill.BaseParam = 6;
            else if (skill.Type == int(SkillType::MarketCarryCapacity) || skill.Type == int(SkillType::MarketWorkerCapacity)) skill.BaseParam = 8;
        // One price for every kind lets NoCrateIsLostInTwentyMinutes work out the number of crates
        // sold from the money alone, whatever mix was bought.
        for (FishData& fish : tables->m_FishData) fish.FirstPrice = fish.Price = "120";
        for (ChapterData& chapter : tables->m_ChapterData) chapter.K = 1;
        for (MachineData& row : tables->m_MachineData) row.Income = "2500";
        for (MarketData& row : tables->m_MarketData)
            if (row.Name == "Profit") {
                // With 1 at the start and nothing per upgrade, two crates bring exactly 2 * 120 =
                // 240, as SaleTakesSixSeconds expects.
                row.InitialValue = 1;
                row.UpgradeValue = 0;
                // The first level adds 2, so the shelves hold 30 crates.
            } else if (row.Name == "Capacity") row.InitialValue = 28;
        for (MarketHouseData& house : tables->m_MarketHouseData) house.InitialRefreshTime = 100000;  // residents come only when a test sends them
        return tables;
    }
    // `lines` is the number of chapter changes, so 1 leads to the second chapter. The stage is
    // written straight into the saved info before Build, so the town is built in that stage
    // instead of being switched to it.
    void Start(BuildProgress stage = BuildProgress::Unlock, int lines = 1) {
        shipped = Tables();
        FactoryTest::Start(shipped);
        for (int chapter = 0; chapter < lines; ++chapter) player().ChangeChapter();
        player().OnWorldReady();
        market().GetInfo().selfProgress = stage;
        Build();
    }
    void Build() {
        south = Templates::Build("FactorySouth");
        house = south->GetInChildren<WareHouseCom>();
        house->Init();
        town = Templates::Build(fmt::format("Town{}", player().GetCurrentChapterUseIndex()));
        town->SetPosition({-28.8f, 1.53f, -46.4f});
        root = town->GetInChildren<MarketManagerCom>();
        root->Init(market());
        // A house that is switched on sends residents by itself. Tests that want this switch
        // houses on again after each Build; the others use Guest.
        for (auto* home : town->GetAllInChildren<MarketRoomCom>(true)) home->SetEnabled(false);
    }
    // Acts like a restart of the game: the scene objects go, the model stays. Afterwards south,
    // town, house and root point to new objects, so a reference taken earlier from hall(), yard()
    // or a Find must not be used any more.
    void BuildAnew() {
        // Residents are destroyed separately, before the two templates, so that nobody from the
        // old town walks on in the new one. The search includes inactive ones.
        for (ResidentCom* guest : Scenes::FindAll<ResidentCom>(true)) guest->Object()->Destroy();
        south->Destroy();
        town->Destroy();
        Engine::Step(0.1);
        Build();
    }
    MarketModel& market() { return *player().GetMarketModel(); }
    MarketMainCom& hall() { return *root->Hall(); }
    CrateStackCom& yard() { return *hall().Object()->Find("OutsideHeap")->Get<CrateStackCom>(); }
    // The lists are indexed by the number of the seafood. at() throws if a list is too short, so a
    // missing entry ends the test instead of giving a random count.
    int Inside(SeafoodType kind = Salmon) { return market().GetInsideCasesHeap().at(size_t(kind)); }
    int Outside(SeafoodType kind = Salmon) { return market().GetoutsideCasesHeap().at(size_t(kind)); }
    // Empties the shelves of every kind and then sets salmon, which has index 0. Only the model
    // changes, so callers follow this with BuildAnew to get a hall that matches.
    void Stock(int salmon) {
        market().GetInsideCasesHeap().assign(SeafoodCount, 0);
        market().GetInsideCasesHeap()[0] = salmon;
    }
    // A resident who comes to the square. `wants` is the level of their house: the higher it is, the more crates they may buy.
    ResidentCom* Guest(int wants) {
        MarketRoomModel& home = *market().GetRoomModels()[0];
        // Every guest belongs to the first house, and the level stays in its model, so a later
        // call with another number changes it for that house and not just for the new guest.
        home.SetBuyNumLv(wants);
        ResidentCom* guest = ResidentCom::TakeResident();
        // The guest starts on the square instead of at the door, which saves the tests the walk
        // from the village.
        guest->Object()->SetPosition(town->Find("Gather/Market")->Position());
        guest->Visit(home, town->Find("Village/Village1/House1/Doors")->Position(), town->Find("Village/Village1/House1/Doors/Door1")->Position(), town->Find("Gather/Market")->Position());
        return guest;
    }
    // Steps in frames of 1/60 s until the condition holds and returns the game time that this
    // took: 0 if it holds already, about 3 after 180 frames. A timeout is reported but doesn't
    // stop the test. The condition is evaluated before every frame and once more at the end, so it
    // must not change anything.
    template <class Test>
    double RunUntil(Test holds, double atMost) {
        double time = 0;
        for (; time < atMost && !holds(); time += 1.0 / 60) Engine::Step(1.0 / 60);
        EXPECT_TRUE(holds()) << "the condition still doesn't hold after " << atMost << " s";
        return time;
    }

    // Kept so that a test can still change rows after Start, as the tests of the refresh time do
    // before they call BuildAnew.
    std::shared_ptr<DataSources> shipped;
    GameObject *south = nullptr, *town = nullptr;
    WareHouseCom* house = nullptr;
    MarketManagerCom* root = nullptr;
};

// The resident is destroyed in the frame in which they would leave the house, just before they do.
TEST_F(MarketTest, ResidentsStayHomeWhenTheWorldIsCleared) {
    struct Clearing : Tracked {
        Routine Clear(GameObject* who) {
            co_await Seconds(0.1f);
            who->Destroy();
        }
    } clearing;
    Start();
    ResidentCom* guest = ResidentCom::TakeResident();
    guest->isOnTutorial = true;  // the tutorial's resident leaves the house after exactly 0.1 seconds
    // Must start before Visit. Both wait 0.1 seconds, and the order in which they start decides
    // which one goes on first in that frame.
    clearing.Clear(guest->Object());
    guest->Visit(*market().GetRoomModels()[0], {0, 0, -1}, {0, 0, 0}, {5, 0, 0});
    auto called = Hear(Events::OnTutorialMarketManAdd);
    Engine::Run(0.5);
    EXPECT_TRUE(called->empty());
}

// ---------------------------------------------------------------- goods
TEST_F(MarketTest, YardTakesOnlyWhatItHasSpaceFor) {
    Start();
    market().GetoutsideCasesHeap().assign(SeafoodCount, 0);
    market().GetInsideCasesHeap().assign(SeafoodCount, 0);
    market().GetInsideCasesHeap()[0] = 7;
    market().GetoutsideCasesHeap()[0] = 55;
    BuildAnew();
    EXPECT_EQ(hall().Object()->Find("Stock")->Get<WorldText>()->GetText(), "07/30");
    EXPECT_EQ(hall().GetOutsideRemainingCapcity(), 5);
    // Of the 8 crates only 5 fit: 55 + 5 = 60. The checks follow without a frame between, so the
    // porter can't have made space meanwhile.
    hall().Unload(Salmon, 8, {});
    EXPECT_EQ(Outside(), 60);
    EXPECT_EQ(hall().GetOutsideRemainingCapcity(), 0);
}

// A damaged saved game can lack the market's lists of crates.
TEST_F(MarketTest, MissingCrateListsMeanAnEmptyMarket) {
    Start();
    // The lists have no entries at all now, which is not the same as entries of 0. Building the
    // town has to bring the entries back, or Inside() would throw below.
    market().GetInfo().insideHeap.clear();
    market().GetInfo().outsideheap.clear();
    BuildAnew();
    hall().Unload(Salmon, 3, {});
    RunUntil([&] { return Inside() == 3; }, 30);
}

// Two scallop crates are on top: the porter brings them first, and the salmon below them on the next trip.
TEST_F(MarketTest, PorterCarriesOneSeafoodPerTrip) {
    Start();
    market().GetoutsideCasesHeap().assign(SeafoodCount, 0);
    Stock(0);
    BuildAnew();
    for (int i = 0; i < 3; ++i) yard().Add(Salmon);
    for (int i = 0; i < 2; ++i) yard().Add(Scallop);
    // A delivery of 0 crates adds nothing to the five that Add has put there, but it takes the
    // same way into the hall as a real delivery.
    hall().Unload(Salmon, 0, {});
    RunUntil([&] { return Inside(Scallop) == 2; }, 30);
    // The porter can carry 8, so all five crates would fit into one load. That the three salmon
    // are still outside when the scallops reach the shelves shows that the load wasn't mixed.
    EXPECT_EQ(Outside(Salmon), 3);
    RunUntil([&] { return Inside(Salmon) == 3; }, 30);
    EXPECT_EQ(Outside(Salmon) + Outside(Scallop), 0);
}

// The door between the hall and the yard is closed while the porter waits in the hall.
TEST_F(MarketTest, DoorOpensBeforeThePorterArrives) {
    constexpr float Near = 0.6f, Leaf = 1.3f, PorterWidth = 1;  // Leaf: width of one of the two leaves
    Start();
    Engine::Run(1);
    GameObject &door = *hall().Object()->Find("Door"), &porter = *hall().Object()->GetInChildren<PorterCom>()->Object();
    // The gap between the leaves: the distance of their middles along z, less one leaf width. With
    // the middles 1.3 apart the door is shut and this gives 0; with 3.3 it gives 2.
    auto opening = [&door] { return door.Find("Right")->LocalPosition().z - door.Find("Left")->LocalPosition().z - Leaf; };
    // The second, long frame matters because the porter covers six times the distance in one step,
    // and the door must still be open in time.
    for (double frame : {1.0 / 60, 0.1}) {
        SCOPED_TRACE(frame);
        EXPECT_NEAR(opening(), 0, 0.01f);
        const int before = Inside();
        hall().Unload(Salmon, 8, {});
        // 9 stands for "not measured yet". If the porter never comes near the door, it stays 9,
        // and the last check of the loop reports that instead of passing without a measurement.
        float narrowest = 9;
        for (double time = 0; time < 10; time += frame) {
            Engine::Step(frame);
            if (std::abs(porter.Position().x - door.Position().x) < Near) narrowest = std::min(narrowest, opening());
        }
        // One load of 8 must be complete within the 10 seconds. The next round then begins with
        // the porter back in the hall and checks that the door has shut again.
        EXPECT_EQ(Inside() - before, 8);
        EXPECT_GT(narrowest, PorterWidth);
        EXPECT_LT(narrowest, 9) << "the porter passes the door";
    }
}

// Nothing is delivered after the shelves grow, so the upgrade alone has to set the porter to work.
// The 20 seconds before it show that he leaves the 5 crates in the yard while the shelves are
// full.
TEST_F(MarketTest, PorterFillsNewShelfSpace) {
    Start();
    MarketModel& space = *player().GetMarketModelByType(MarketUpgrade::Capacity);
    Stock(space.GetCurrentCapacity());
    market().GetoutsideCasesHeap()[0] = 5;
    BuildAnew();
    Engine::Run(20);
    EXPECT_EQ(Outside(), 5);
    space.SetCapacityLv(0, space.GetCapacityLv(0) + 1);
    RunUntil([&] { return Inside() == space.GetCurrentCapacity(); }, 30);
    EXPECT_LT(Outside(), 5);
}

// The first line is full and sells nothing. Its crates must wait in their part of the yard, while the other line gets all that it has space for.
TEST_F(MarketTest, FullLineDoesNotBlockTheOthers) {
    Start(BuildProgress::Unlock, 2);
    MarketModel& space = *player().GetMarketModelByType(MarketUpgrade::Capacity);
    // Salmon belongs to the first line. Stock also sets tuna to 0, so the second line starts with
    // empty shelves.
    Stock(space.GetCurrentCapacity(0));
    BuildAnew();
    for (SeafoodType kind : {Salmon, Tuna}) EvtDispatcher::Trigger(Events::OnWareHouseCaseAdd, {kind, BigInteger(1), 60});
    // The two lines share the yard equally. Without such a limit, salmon that can't move on would
    // take the places that tuna needs.
    int yardOfALine = yard().MaxCount() / 2;
    RunUntil([&] { return Inside(Tuna) == space.GetCurrentCapacity(1) && Outside(Tuna) == yardOfALine; }, 300);
    // More time for the forklifts to go wrong: salmon must not grow beyond its half even when tuna
    // needs no more trips.
    Engine::Run(30);
    EXPECT_EQ(Outside(Salmon), yardOfALine);
    for (SeafoodType kind : {Salmon, Tuna}) {
        SCOPED_TRACE(EnumName(kind));
        // What remains of the 60 crates sent. Both kinds have filled their half of the yard. Only
        // tuna has also filled shelves, because those of the salmon were full from the start.
        EXPECT_EQ(house->Heap(kind)->Count(), 60 - yardOfALine - (kind == Tuna ? space.GetCurrentCapacity(1) : 0)) << "no crate is lost";
    }
}

// While the heap of money is full, nobody buys, and so the shelves are full. More shelves wouldn't help then.
TEST_F(MarketTest, PorterAsksForSpaceOnlyIfItHelps) {
    Start();
    auto said = Hear(Events::OnAddDialogBubble);
    // The list of bubbles is shared by both rounds, so the round that expects none must come
    // first. The second round then expects one in total.
    for (bool isTillFull : {true, false}) {
        SCOPED_TRACE(isTillFull);
        Stock(player().GetMarketModelByType(MarketUpgrade::Capacity)->GetCurrentCapacity());
        market().GetoutsideCasesHeap()[0] = 40;
        // The heap of money counts as full when the number of bundles reaches the capacity, and
        // with 0 bundles sales can go on.
        market().SetMoneySelected(isTillFull ? player().GetMarketCashCapacityByManager() : 0);
        BuildAnew();
        Engine::Run(10);
        EXPECT_EQ(said->size(), isTillFull ? 0u : 1u);
    }
}

// Two forklifts with space for 8 crates each, and a yard with space for 10 more: they bring 8 and 2. All crates that leave the warehouse
// must reach the yard.
TEST_F(MarketTest, ForkliftsBringOnlyWhatTheYardHasSpaceFor) {
    Start();
    // The shelves are full, so the porter leaves crates in the yard.
    Stock(player().GetMarketModelByType(MarketUpgrade::Capacity)->GetCurrentCapacity());
    // The yard holds 60, so with 50 in it only 10 of the 40 new crates may leave the warehouse,
    // and 30 must remain there. The crates under way have to be counted as taken space, or the
    // second forklift would load 8 as well.
    market().GetoutsideCasesHeap()[0] = 50;
    BuildAnew();
    EvtDispatcher::Trigger(Events::OnWareHouseCaseAdd, {Salmon, BigInteger(1), 40});
    auto* supply = south->GetInChildren<MarketSupplyCom>();
    RunUntil([&] { return supply->CountInTransit() == 10; }, 10);
    RunUntil([&] { return Outside() == 60; }, 60);
    EXPECT_EQ(house->Heap(Salmon)->Count(), 30);
    auto atHome = [&] { return std::ranges::count_if(south->GetAllInChildren<MarketForkliftCom>(), [](auto* forklift) { return forklift->InStarPos(); }); };
    // Taken at the moment when the last crate reaches the yard, while at least one forklift should
    // still be away. The last check needs a higher number and so proves that a forklift came back.
    auto forkliftsAtHome = atHome();
    RunUntil([&] {
        auto forklifts = south->GetAllInChildren<MarketForkliftCom>();
        return std::none_of(forklifts.begin(), forklifts.end(), [](auto* forklift) { return forklift->IsOnWork(); });
    }, 60);
    // Ten more seconds let the forklifts reach their places and show that no new trip begins while
    // the yard is full.
    Engine::Run(10);
    EXPECT_EQ(supply->CountInTransit(), 0);  // the yard has no space
    EXPECT_GT(atHome(), forkliftsAtHome);
}

// An order in delivery reserves its seafood. The same amount of salmon and scallops comes in, but
// only the scallops may go to the market.
TEST_F(MarketTest, ForkliftsLeaveTheSeafoodOfTheOrder) {
    Start();
    machine().SetUnlocked(true);
    OrderManager& desk = OrderManager::Ins();
    desk.Init();
    desk.SetCurrentOrder(0);
    // Replaces whatever the order asked for, before the delivery state is set, so that salmon is
    // the only reserved kind.
    desk.GetCurrentInfo()->seafoodTypes = {Salmon};
    desk.SetOrderState(EOrderState::Delivery);
    market().GetoutsideCasesHeap().assign(SeafoodCount, 0);
    Stock(0);
    BuildAnew();
    for (SeafoodType kind : {Salmon, Scallop}) EvtDispatcher::Trigger(Events::OnWareHouseCaseAdd, {kind, BigInteger(1), 60});
    // 40 crates are at least five full loads of 8, which gives the forklifts many chances to pick
    // up salmon by mistake.
    RunUntil([&] { return Outside(Scallop) + Inside(Scallop) >= 40; }, 200);
    EXPECT_EQ(Outside(Salmon) + Inside(Salmon), 0) << "the market gets no salmon while an order needs it";
}

// Ten minutes with enough work for both forklifts and some pauses. If their middles come closer than 2.4 m, the forklifts can touch.
TEST_F(MarketTest, ForkliftsKeepTheirDistance) {
    for (int chapters : {1, 2}) {
        Start(BuildProgress::Unlock, chapters);
        const int lines = player().GetCurrentChapterUseIndex();
        SCOPED_TRACE(lines);
        Engine::Step(0.1);
        auto forklifts = south->GetAllInChildren<MarketForkliftCom>();
        ASSERT_EQ(forklifts.size(), 2u);
        float nearest = 100, longest = 0;
        int brought = 0;
        std::map<MarketForkliftCom*, std::pair<Vector3, float>> stood;
        // 30 frames a second for 600 seconds.
        for (int frame = 0; frame < 30 * 600; ++frame) {
            Engine::Step(1.0 / 30);
            nearest = std::min(nearest, glm::distance(forklifts[0]->Object()->Position(), forklifts[1]->Object()->Position()));
            for (MarketForkliftCom* forklift : forklifts) {
                auto& [place, seconds] = stood[forklift];
                // exchange stores the new position and returns the old one, so this compares the
                // previous frame with the current one.
                bool hasMoved = std::exchange(place, forklift->Object()->Position()) != place;
                // Counts only standing still during work. Waiting for the other forklift is
                // allowed, but two that wait for each other would pass the limit of 10 seconds.
                seconds = hasMoved || !forklift->IsOnWork() ? 0 : seconds + 1.0f / 30;
                longest = std::max(longest, seconds);
            }
            // Acts every 300 frames, which is every 10 seconds, and rests in every third block of
            // 3000 frames. At frame 6000, 6000 / 3000 % 3 is 2, so nothing happens until frame
            // 9000. In the pauses the yard is not emptied, so the forklifts run out of work and
            // later have to start again.
            if (frame % 300 != 0 || frame / 3000 % 3 == 2) continue;
            for (int kind = 0; kind < 3 * lines; ++kind) EvtDispatcher::Trigger(Events::OnWareHouseCaseAdd, {SeafoodType(kind), BigInteger(1), 60});
            brought += yard().Count();
            // Empties the yard to make space for new loads. The claim hands over its crates one by
            // one, and each goes back to the pool, until the claim is empty.
            for (CrateClaim all = yard().RemoveCase(60, CrateStackCom::Load::AnyKind); all.Count() > 0;) resources.ReleasePrefab(all.Take());
        }
        EXPECT_GT(nearest, 2.4f);
        EXPECT_LT(longest, 10);
        // Guards against passing for the wrong reason: forklifts that hardly drive would also keep
        // their distance.
        EXPECT_GT(brought, 300);
    }
}

// ---------------------------------------------------------------- sales
TEST_F(MarketTest, SaleTakesSixSeconds) {
    Start();
    Stock(2);
    BuildAnew();
    market().SetMoneySelected(0);
    market().SetReawrdMoney(0);
    auto begins = Hear(Events::OnMarketAddTimeBubble);
    // The guest would buy many more, but only two crates are there, so the sale takes both.
    Guest(40);
    RunUntil([&] { return !begins->empty(); }, 40);
    // The 6 seconds have two halves. The crates leave the shelves after the first, and the sale is
    // entered in the model after the second.
    EXPECT_NEAR(RunUntil([&] { return Inside() == 0; }, 10), 3, 0.15);
    EXPECT_EQ(market().GetMoneySelected(), 0);
    EXPECT_NEAR(RunUntil([&] { return market().GetMoneySelected() == 1; }, 10), 3.1, 0.15);
    EXPECT_EQ(market().GetRewardMoney(), 240);
    // The model has the bundle as soon as the sale ends, but the hall shows it only once the
    // customer has been at the till. Between the two moments the numbers differ, and code that
    // compares them must allow for that.
    EXPECT_EQ(hall().GetCurrentMoney(), 0);  // the customer hasn't paid yet
    RunUntil([&] { return hall().GetCurrentMoney() == 1; }, 30);

    auto home = Hear(Events::OnResidentArriveHome);
    RunUntil([&] { return !home->empty(); }, 60);
}

// Three lines with three crates of each kind serve nine guests at once, so that several of them
// reach the single till together.
TEST_F(MarketTest, PayingCustomersStandSideBySide) {
    Start(BuildProgress::Unlock, 3);
    market().GetInsideCasesHeap().assign(SeafoodCount, 3);
    BuildAnew();
    for (int i = 0; i < 9; ++i) Guest(1);
    const Vector3 till = hall().Object()->Find("Cashier/Point")->Position();
    int together = 0;
    for (int frame = 0; frame < 100 * 10; ++frame) {
        Engine::Step(0.1);
        std::vector<Vector3> payers;
        // A payer is a guest who stands still within 1.5 m of the till. Those who only walk past
        // are left out.
        for (auto* guest : Scenes::FindAll<ResidentCom>())
            if (guest->IsStopped() && glm::distance(guest->Object()->Position(), till) < 1.5f) payers.push_back(guest->Object()->Position());
        for (size_t i = 1; i < payers.size(); ++i) {
            ++together;
            EXPECT_GT(glm::distance(payers[i - 1], payers[i]), 1);
        }
    }
    // Without this, a run in which no two customers ever paid at the same time would pass without
    // having compared anything.
    EXPECT_GT(together, 0);
}

// Customers who find nothing to buy or a full queue must go home.
TEST_F(MarketTest, CustomersLeaveEmptyShelvesAndFullQueues) {
    Start();
    Stock(0);
    BuildAnew();
    auto home = Hear(Events::OnResidentArriveHome), signs = Hear(Events::OnAddResidentTopBubble);
    // They come in the same frame, so they crowd the queue. With empty shelves there is no sale
    // that could shorten it.
    for (int i = 0; i < 11; ++i) Guest(3);
    RunUntil([&] { return home->size() == 11; }, 200);
    // One sign for each guest: nobody leaves without one, and nobody shows it twice.
    EXPECT_EQ(signs->size(), 11u);
    EXPECT_EQ(market().GetMoneySelected(), 0);
}

// ---------------------------------------------------------------- residents and the heap of money
TEST_F(MarketTest, DespawnedResidentNeverArrives) {
    Start();
    auto arrived = Hear(Events::OnResidentArriveMarket);
    ResidentCom* guest = Guest(5);
    // Waits until the guest walks, so that the visit is under way when the object goes back to the
    // pool. The visit must end there and not report an arrival later.
    RunUntil([&] { return !guest->IsStopped(); }, 5);
    CFramework::PoolManager::inst().Despawn(guest->Object());
    Engine::Run(30);
    EXPECT_TRUE(arrived->empty());
}

TEST_F(MarketTest, ClaimRemovesOnlyTheBundlesInThePanel) {
    Start();
    Stock(30);
    market().SetMoneySelected(9);
    market().SetReawrdMoney(900);
    BuildAnew();
    EXPECT_EQ(hall().GetCurrentMoney(), 9);
    // The player opens the panel now. Then another sale brings one more bundle.
    Guest(1);
    RunUntil([&] { return hall().GetCurrentMoney() == 10; }, 60);
    EXPECT_TRUE(hall().Object()->Find("Cashier/Exclaim")->ActiveSelf());
    // The money of the tenth bundle alone: everything above the 900 of the first nine.
    BigInteger last = market().GetRewardMoney() - 900;
    EXPECT_GT(last, 0);
    int before = Inside();
    auto home = Hear(Events::OnResidentArriveHome);
    Guest(1);
    RunUntil([&] { return home->size() == 2; }, 90);  // the previous customer is also still on the way home
    EXPECT_EQ(Inside(), before) << "while the heap of money is full, nothing is sold";
    EXPECT_EQ(market().GetRewardMoney() - 900, last);

    // The model is set to what remains, one bundle and its money, before the event is sent. The
    // event only tells the hall to take 9 bundles off its heap: 10 - 9 = 1. Clearing the whole
    // heap would lose the sale made while the panel was open.
    market().SetMoneySelected(1);
    market().SetReawrdMoney(last);
    EvtDispatcher::Trigger(Events::OnADFinish, {EVipType::MarketCash, 9});
    EXPECT_EQ(hall().GetCurrentMoney(), 1);
    EXPECT_FALSE(hall().Object()->Find("Cashier/Exclaim")->ActiveSelf());
}

// ---------------------------------------------------------------- houses
TEST_F(MarketTest, BuildingStagesFollowTheProgress) {
    Start(BuildProgress::Lock);
    auto stands = [&](const char* stage) { return town->Find(std::string("Market/") + stage)->ActiveSelf(); };
    auto home = town->Find("Village/Village1/House2")->Get<MarketRoomCom>();
    EXPECT_TRUE(stands("Lot") && !stands("Site") && !stands("Hall") && !home->Object()->ActiveSelf());
    auto times = Hear(Events::OnAddSliderBubble);
    // SetBuildProgress, unlike the direct write in Start, has to change the scene that already
    // stands. The checks follow without a frame between, so the change must be immediate.
    market().SetBuildProgress(BuildProgress::Build);
    EXPECT_TRUE(stands("Site") && !stands("Lot"));
    EXPECT_EQ(times->size(), 1u);
    market().SetBuildProgress(BuildProgress::Unlock);
    EXPECT_TRUE(stands("Hall") && !stands("Site") && home->Object()->ActiveSelf() && root->IsInit());
    const GameObject* house = hall().Object()->Find("Building");
    const GameObject* octopus = hall().Object()->Find("Octopus");
    EXPECT_LT(house->LocalScale().y, 0.1f) << "the building rises from the ground";
    EXPECT_LT(octopus->LocalPosition().y, 0.1f) << "the octopus rises with the roof";
    Engine::Run(1);
    EXPECT_FLOAT_EQ(house->LocalScale().y, 1);
    EXPECT_FLOAT_EQ(octopus->LocalPosition().y, 3.1f);
    // Reporting the same stage again must not set up the hall twice, which would put a second
    // clerk behind the line.
    market().SetBuildProgress(BuildProgress::Unlock);
    EXPECT_EQ(hall().Object()->Find("Lines/Line1/Clerk")->ChildCount(), 1);

    // The next house is for sale, and appears when it is bought.
    EXPECT_TRUE(home->Object()->Find("Sign")->ActiveSelf());
    market().GetRoomModels()[1]->SetBuildProgress(BuildProgress::Unlock);
    EXPECT_FALSE(home->Object()->Find("Sign")->ActiveSelf());
    EXPECT_TRUE(home->Object()->Find("Plain")->ActiveSelf());
    auto longerRings = Hear(Events::OnRefreshMarketRoomBubble);
    market().GetRoomModels()[1]->SetRefreshTimeLv(market().GetRoomModels()[1]->GetHyperHouseLv());
    EXPECT_FALSE(longerRings->empty());
    for (const EventArgs& ring : *longerRings) EXPECT_NE(ring.Get<int>(0), 0);  // id 0 would change the timers of ships, clerks and cooks
    EXPECT_TRUE(home->Object()->Find("Grand")->ActiveSelf());
    EXPECT_EQ(home->GetNextTarget()->GetData(), market().GetRoomModels()[2].get());
    // The houses form a ring: going back from the first one leads to the last.
    EXPECT_EQ(town->Find("Village/Village1/House1")->Get<MarketRoomCom>()->GetPrevTarget()->GetData(), market().GetRoomModels().back().get());
}

TEST_F(MarketTest, UpgradedHouseSendsResidentsMoreOften) {
    Start();
    for (MarketHouseData& row : shipped->m_MarketHouseData) {
        row.InitialRefreshTime = 190;  // 100 at the first level, 10 at the second
        row.RefreshTimeValue = 90;
    }
    BuildAnew();
    town->Find("Village/Village1/House1")->Get<MarketRoomCom>()->SetEnabled(true);
    auto arrived = Hear(Events::OnResidentArriveMarket);
    // 90 seconds end before the second resident is due at 100, which leaves exactly one arrival.
    Engine::Run(90);
    ASSERT_EQ(arrived->size(), 1u) << "one resident comes immediately, the next one after 100 seconds";
    market().GetRoomModels()[0]->SetRefreshTimeLv(market().GetRoomModels()[0]->GetCurrentRefreshTimeLv() + 1);
    Engine::Run(60);
    // At the old level there would be two by now, after 150 seconds. At 10 seconds each, the last
    // minute alone brings about six, and the limit leaves time for the walk.
    EXPECT_GT(arrived->size(), 3u) << "after the upgrade, a resident comes about every 10 seconds";
}

// The tutorial needs a resident immediately, even if others have just left the house.
TEST_F(MarketTest, TutorialResidentLeavesImmediately) {
    struct : ITutorials {
        bool HasFinishMarketTutorial() override { return false; }
    } tutorials;
    // Set before Start, so that the town is built with the tutorial already unfinished.
    SetService<ITutorials>(&tutorials);
    Start();
    auto home = town->Find("Village/Village1/House1")->Get<MarketRoomCom>();
    auto seen = Hear(Events::OnTutorialMarketManAdd);
    home->SetEnabled(true);
    home->TutorialRefresh();
    RunUntil([&] { return seen->size() == 1; }, 2);
    // Asks again right after the first resident has left. The second one has half a second, so any
    // pause between residents would have to be skipped.
    home->TutorialRefresh();
    Engine::Run(0.5);
    EXPECT_EQ(seen->size(), 2u);
}

// A busy market for about twenty minutes, with a restart. Only the crates of a sale that the restart interrupts may be lost. At the end
// everybody must be at home.
TEST_F(MarketTest, NoCrateIsLostInTwentyMinutes) {
    Log::Clear();
    Start();
    market().GetInsideCasesHeap().assign(SeafoodCount, 0);
    for (const auto& home : market().GetRoomModels()) home->SetBuildProgress(BuildProgress::Unlock);
    for (MarketHouseData& row : shipped->m_MarketHouseData) row.InitialRefreshTime = 30;
    BuildAnew();
    for (SeafoodType kind : {Salmon, Scallop, SeaBass}) EvtDispatcher::Trigger(Events::OnWareHouseCaseAdd, {kind, BigInteger(1), 60});
    BigInteger price = player().GetCasesPerIncomeByRoomId(0), earned = 0;
    auto open = [&](bool on) { for (auto* home : town->GetAllInChildren<MarketRoomCom>(true)) home->SetEnabled(on); };
    auto play = [&](int minutes) {
        for (int second = 0; second < minutes * 60; ++second) {
            for (int i = 0; i < 30; ++i) Engine::Step(1.0 / 30);
            // The heap is full at 10 bundles and then stops all sales, so taking the money at 8
            // keeps the market busy.
            if (market().GetMoneySelected() < 8) continue;  // the player takes the money as soon as there are 8 bundles
            earned += market().GetRewardMoney();
            // Reads the number of bundles and sets it to 0 in one step. As with a real claim, the
            // model is cleared first and the event then removes the same number from the hall.
            int bundles = std::exchange(market().GetInfo().moneyCollected, 0);
            market().SetReawrdMoney(0);
            EvtDispatcher::Trigger(Events::OnADFinish, {EVipType::MarketCash, bundles});
        }
    };
    // The sum that must not change: crates in the warehouse, on forklifts, in the yard and on the
    // shelves, plus those sold. The sold ones come from the money: 600 at a price of 120 are 5
    // crates, and 0.5 rounds to the nearest whole number.
    auto count = [&] {
        int there = 0;
        for (SeafoodType kind : {Salmon, Scallop, SeaBass}) there += house->Heap(kind)->Count() + house->Heap(kind)->CountInTransit(kind) + Inside(kind) + Outside(kind);
        return there + int((earned + market().GetRewardMoney()).ToDouble() / price.ToDouble() + 0.5);
    };
    auto carried = [&] { return yard().CountInTransit(Salmon) + yard().CountInTransit(Scallop) + yard().CountInTransit(SeaBass); };
    open(true);
    play(8);
    // Restarts at an awkward moment, while the porter has crates in his hands. They still count as
    // part of the yard, so the new yard must hold them too.
    RunUntil([&] { return carried() > 0; }, 60);
    int before = count(), outside = yard().Count() + carried();
    // Up to 5 of the 180 crates may be missing: those of a sale that has left the shelves but
    // hasn't brought its money yet. The restart ends that sale, so `before` is the total for the
    // rest of the test.
    EXPECT_GE(before, 180 - 5);
    BuildAnew();
    EXPECT_EQ(yard().Count(), outside);
    EXPECT_EQ(count(), before);
    EXPECT_EQ(hall().GetCurrentMoney(), market().GetMoneySelected());
    open(true);
    play(10);
    open(false);
    // The houses are shut and four minutes are left for the last sales and the walk home. A sale
    // still going on would make the next count too low.
    play(4);
    EXPECT_EQ(count(), before);
    EXPECT_GT(earned, price * 60);
    for (ResidentCom* guest : Scenes::FindAll<ResidentCom>()) ADD_FAILURE() << "a resident isn't at home, but at " << guest->Object()->Position().x << ", " << guest->Object()->Position().z;
    for (const std::string& line : Log::Find("error: ")) ADD_FAILURE() << line;
}

// From the second chapter on, each scene must have the houses that the data tables list, a market line for each room, and four points for
// the route of the VIP's boat.
TEST_F(MarketTest, ScenesHaveTheHousesAndLinesOfTheTables) {
    // Uses the shipped tables without the changes of Tables(), and builds no town, since the
    // scenes themselves are checked here.
    FactoryTest::Start(ShippedTables());
    for (const ChapterData& chapter : DicStatic::m_chapters()) {
        if (chapter.ChapterType != 1 || chapter.Id < 0) continue;
        auto roots = Templates::BuildScene(chapter.SceneName);
        // The argument is always a null pointer and is never read. It only tells the lambda which
        // type to look for. Inactive objects count too, because houses and lines that aren't
        // unlocked yet must also exist.
        auto in = [&]<class T>(T*) {
            std::vector<T*> all;
            for (GameObject* object : roots)
                for (T* found : object->GetAllInChildren<T>(true)) all.push_back(found);
            return all;
        };
        // One line more than the Id, but at most three: Id 1 needs 2 lines, Id 5 needs 3.
        int rooms = std::min(chapter.Id + 1, 3);
        EXPECT_EQ(in((MarketLineCom*)nullptr).size(), size_t(rooms)) << chapter.SceneName;
        for (DolphinCom* boat : in((DolphinCom*)nullptr)) EXPECT_EQ(boat->Object()->Parent()->Find("path")->ChildCount(), 4) << chapter.SceneName;
        for (CommunityCom* village : in((CommunityCom*)nullptr)) {
            int location = int(village->GetHouseType());
            const auto& rows = DicStatic::marketHouseDatas();
            auto isHere = [&](const MarketHouseData& row) { return row.ChapterCondition == chapter.Id && row.Location == location; };
            EXPECT_EQ(village->Object()->GetAllInChildren<MarketRoomCom>(true).size(), size_t(std::count_if(rows.begin(), rows.end(), isHere))) << chapter.SceneName << " " << location;
        }
        // Each scene is removed, and a frame passes, before the next one is built.
        for (GameObject* object : roots) object->Destroy();
        Engine::Step(0.01);
    }
}
