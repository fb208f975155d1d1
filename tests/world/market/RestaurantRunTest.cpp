// The third chapter's restaurant at work among all the rest, as a player has it.
#include "../../../tools/player/GrownChapter.h"
#include "../../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "core/components/GridLayoutGroup3DCom.h"
#include "engine/scene/Scene.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/market/restaurant/ChairCom.h"
#include "world/market/restaurant/RestaurantCarriageCom.h"
#include "world/market/restaurant/RestaurantLoungeCom.h"
#include "world/market/restaurant/RestaurantMainCom.h"
#include "world/market/restaurant/RestaurantManagerCom.h"
#include "world/market/restaurant/RestaurantPreBoxCom.h"
#include "world/market/restaurant/RestaurantRawBeltCom.h"
#include "world/market/restaurant/WharfHandleMachineCom.h"
#include "world/production/BeltEnergeSystem.h"
#include "world/production/MainConveyorBeltCom.h"
#include "world/production/SplineInitCom.h"

// Runs the whole harbour in steps of one second and holds what the events report against what the
// scene and the player's model contain. SetUp brings the game to the right chapter, then each test
// calls Grow before it takes its first readings. From there a loop alternates Engine::Run(1) with
// TapBelts and checks after each step, so a failure shows close to the moment it arose. Listeners
// tied to `ear` do the counting in the tests' local variables. One test watches people and points,
// the other follows raw crates and ends with a restart.
class RestaurantRunTest : public GameTest {
protected:
    // Tutorials are switched off before Start, and the chapter changes only once the harbour is
    // there. The chapter index counts from 0, so the loop ends at 2 for the third chapter.
    void SetUp() override {
        GameTest::SetUp();
        settings.hasTutorials = false;
        Start();
        RunUntil([] { return InHarbour(); }, 10);
        while (player().GetCurrentChapterUseIndex() < 2) player().ChangeChapter();
    }
    void Grow(int level) {
        GrowChapter(level, true);
        // The log is emptied after growing, so a later search for errors finds only those of the
        // run itself.
        Log::Clear();
    }
    static PlayerModel& player() { return *DataStatic::player(); }
    static RestaurantModel& model() { return *player().GetRestaurantModel(); }
    static RestaurantMainCom& inside() { return *SplineInitCom::inst()->GetRestaurantManagerCom()->GetRestaurantMainCom(); }
    static void TapBelts() {
        // Belt ids count from 1 and wharf indices from 0, so belt 1 reads the counter of wharf 0.
        // A belt is tapped only while its counter is below 50.
        for (auto* belt : Scenes::FindAll<MainConveyorBeltCom>())
            if (BeltEnergeSystem::Inst().GetTimeCounter(WharfIndex(belt->BeltId() - 1))->CurrentTime() < 50) belt->OnClick();
    }
    // Raw crates in boxes, wherever they are, and in the store.
    static int Crates() {
        int all = 0;
        for (auto* box : Scenes::FindAll<RestaurantPreInBoxCom>()) all += box->count();
        for (auto* box : Scenes::FindAll<RestaurantPreBoxCom>()) all += box->count();
        for (int kind = 0; kind < SeafoodCount; ++kind) all += model().GetStock(SeafoodType(kind));
        return all;
    }
    // Where there is no room, fish is lost.
    static bool IsSomethingFull() {
        auto* way = Scenes::FindAll<RestaurantRawBeltCom>().at(0);
        bool isFull = way->Heap().IsFull();
        // One waiting box still counts as room; a second one makes the station full.
        for (auto* station : Scenes::FindAll<WharfHandleMachineCom>()) isFull |= station->WaitingBoxes() > 1;
        for (int kind = 0; kind < SeafoodCount; ++kind) isFull |= model().GetStock(SeafoodType(kind)) >= 50;
        return isFull;
    }
    Tracked ear;
};

TEST_F(RestaurantRunTest, NobodyStandsAboutAndPointsAreWhatGuestsPaid) {
    Grow(20);
    BigInteger points = player().GetConstructionPoints();
    int fallen = 0, brought = 0;
    auto on = [this](Events event, auto hear) { EvtDispatcher::AddListener(event, {&ear, hear}, false); };
    on(Events::OnSeafoodRecycle, [&](const EventArgs&) { ++fallen; });
    on(Events::OnBenchFishArrive, [&](const EventArgs&) { ++brought; });
    // Points come with coins of their colour, and with no more than they say.
    BigInteger seen = points;
    // The amount is argument 1 and the colour argument 3. Coins without a colour read as "" and
    // are left out of the sum.
    on(Events::AddMultiCoinEffect, [&](const EventArgs& args) {
        if (args.GetOr<std::string>(3, "") == "_purple") seen += NumberUtils::ParseBigInteger(args.Get<std::string>(1));
    });

    std::map<int, std::pair<Vector3, double>> stands;  // each guest and porter: where, and since when
    for (int second = 0; second < 10 * 60; ++second) {
        Engine::Run(1);
        TapBelts();
        for (auto* worker : Scenes::FindAll<WorkerBaseCom>()) {
            Vector3 place = worker->Object()->Position();
            // try_emplace leaves a known worker's entry alone and returns it. Both names refer
            // into the map, so the assignments below update the entry itself.
            auto& [where, since] = stands.try_emplace(worker->InstanceId(), place, Clock::Now()).first->second;
            // `where` moves only when the clock restarts, so slow steps add up: at 0.02 a second,
            // the third second makes 0.06 and counts as walking.
            if (worker->IsStopped() || glm::distance(where, place) > 0.05f) where = place, since = Clock::Now();
            ASSERT_LT(Clock::Now() - since, 30) << worker->Object()->Path() << " stands at " << place.x << ", " << place.z;
        }
    }
    EXPECT_GT(fallen, 100);
    EXPECT_GT(brought, 10);
    EXPECT_GT(player().GetConstructionPoints(), points);
    // Exact equality also catches points that were added without coins, or coins that brought no
    // points.
    EXPECT_EQ(player().GetConstructionPoints(), seen);
    for (const std::string& line : Log::Find("error: ")) ADD_FAILURE() << line;
}

TEST_F(RestaurantRunTest, EachFishIsBoxedStoredOrBrought) {
    Grow(1);
    int fallen = 0, brought = 0;
    EvtDispatcher::AddListener(Events::OnSeafoodRecycle, {&ear, [&](const EventArgs&) { ++fallen; }}, false);
    EvtDispatcher::AddListener(Events::OnBenchFishArrive, {&ear, [&](const EventArgs&) { ++brought; }}, false);
    bool mayLose = false;
    // Goes on until something has been full and more than five crates were brought, but for 900
    // seconds at most.
    for (int second = 0; second < 900 && (!mayLose || brought <= 5); ++second) {
        Engine::Run(1);
        TapBelts();
        // This holds even when fish is lost: crates may vanish for lack of room, but never come
        // from nowhere.
        ASSERT_LE(Crates() + brought, fallen) << "after " << second << " s";
        if (!mayLose) {
            ASSERT_EQ(Crates() + brought, fallen) << "after " << second << " s";
        }
        // Set after the checks and never reset: if something is first full at second 40, the exact
        // count is still required then and dropped from second 41.
        mayLose |= IsSomethingFull();
    }
    // Without these minimums, a run in which no fish fell would pass, as 0 equals 0.
    EXPECT_GT(fallen, 20);
    EXPECT_GT(brought, 5);

    // Who leaves and comes back finds what was saved: all but what was in hands, on hooks, racks and plates.
    int saved = 0;
    for (int kind = 0; kind < SeafoodCount; ++kind) saved += model().GetStock(SeafoodType(kind));
    // Adds up the crates in the boxes, not the boxes: two boxes with 3 and 5 give 8.
    for (const auto* pile : {&model().GetFactoryOutCases(), &model().GetRestaurantOutCases()})
        for (const RestaurantCasesInfo& box : *pile) saved += box.count;
    BigInteger points = player().GetConstructionPoints();
    game->Quit();
    Start();
    RunUntil([] { return InHarbour(); }, 10);
    // `saved` came from the model's lists before quitting, while Crates counts the boxes in the
    // new scene, so this also shows that the boxes were set up again.
    EXPECT_EQ(Crates(), saved);
    EXPECT_EQ(player().GetConstructionPoints(), points);
}
