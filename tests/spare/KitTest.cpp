/*
 * Tests the parts of a small warehouse and harbour kit: heaps, machines, workers, queues,
 * forklifts, vehicles and flying coins. The fixture gives a test its own Context and builds bare
 * objects in code; the engine is then stepped or run for a set time and the counts, positions and
 * callbacks are compared. Callbacks mostly append a letter or add to a counter, so a call that is
 * lost, repeated or out of order shows up in the result.
 */
#include <gtest/gtest.h>

#include "spare/words/OrrinExtension.h"
#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/assets/Template.h"
#include "engine/nav/NavAgent.h"
#include "engine/nav/Spline.h"
#include "engine/ui/Widget.h"
#include "spare/kit/Flights.h"
#include "spare/kit/Movers.h"
#include "spare/kit/People.h"
#include "spare/kit/QueueCom.h"

using namespace VelmGames;

namespace {
struct KitTest : testing::Test {
    Context fresh;
    GameObject* At(Vector3 place) {
        GameObject* object = GameObject::Create("Spot");
        object->SetPosition(place);
        return object;
    }
    template <class Pile>
    Pile* MakePile(int shown, Vector3 place = {0, 0, 0}) {
        auto* pile = At(place)->Add<Pile>();
        // The crates are children of the heap, and their number sets how much it can show. Only
        // receivePos is filled in; a test that takes crates from the heap through a worker sets
        // providePos itself.
        for (int i = 0; i < shown; ++i) pile->cases.push_back(GameObject::Create("Case", pile->Object()));
        pile->receivePos = pile->Object();
        return pile;
    }
    WorkerCom* MakeWorker() {
        GameObject* object = At({0, 0, 0});
        object->Add<NavAgent>()->SetSpeed(2);
        auto* worker = object->Add<WorkerCom>();
        worker->caseObj = GameObject::Create("Carried", object);
        // The carried crate starts hidden, so that a pickup can be seen to show it.
        worker->caseObj->SetActive(false);
        Engine::Step(0.02);
        return worker;
    }
};

// A queue member without any walking: MoveTo sets the place at once and keeps the callback until
// the test calls Arrive. The log gets 'i' for Idle, '1' or '0' for the agent being switched on or
// off, and 'x' for leaving the queue.
struct Guest : IQueueable {
    std::string log;
    Vector3 place{0, 0, 0};
    Callback<void()> arrive;
    void MoveTo(Vector3 p, Callback<void()> cb) override {
        place = p;
        arrive = std::move(cb);
    }
    void Arrive() {
        // The callback is taken out before it is called, because it may call MoveTo, which stores
        // a new one; clearing the field afterwards would lose that.
        auto cb = std::exchange(arrive, nullptr);
        cb();
    }
    void Idle() override { log += 'i'; }
    Vector3 GetPos() override { return place; }
    void SetPos(Vector3 p) override { place = p; }
    void SetRot(Vector3) override {}
    void SetAgentEnable(bool enable) override { log += enable ? '1' : '0'; }
    void OnExitQueue(QueueCom*) override { log += 'x'; }
};
}  // namespace

TEST_F(KitTest, ShowsTheStockOfHeaps) {
    auto* pile = MakePile<BasePileCom>(5);
    // The heap of five crates stops at 4 here: crates 0 to 3 are shown and the last stays hidden.
    pile->Receive(10);
    EXPECT_EQ(pile->currentCaseNum, 4);
    EXPECT_TRUE(pile->cases[3]->ActiveSelf());
    EXPECT_FALSE(pile->cases[4]->ActiveSelf());
    pile->TakeAway(2);
    // Two crates are left and both are reserved, so not even one can be taken by someone else.
    pile->Occupy(2);
    EXPECT_FALSE(pile->CanTake(1));
    // Taking 3 from 2 ends at zero, not below, and the reservations drop to zero with the stock.
    pile->TakeAway(3);
    EXPECT_EQ(pile->currentCaseNum, 0);
    EXPECT_EQ(pile->currentOccupyNum, 0);
}

TEST_F(KitTest, RunsAMachineOnceForEachDelivery) {
    auto* machine = GameObject::Create("Machine")->Add<BaseMachineCom>();
    machine->outPile = MakePile<BasePileCom>(20);
    machine->caseNumPerAnim = 2;
    Engine::Step(0.02);
    // Deliveries wait in line, and each gives one run whatever its size: four runs of 2 crates
    // make 8, not 20. The heap has 20 crates so that its limit plays no part.
    for (int i = 0; i < 4; ++i) machine->Receive(5);
    std::vector<int> out;
    for (int i = 0; i < 6; ++i) {
        Engine::Step(0.02);
        out.push_back(machine->outPile->currentCaseNum);
    }
    EXPECT_EQ(out, (std::vector{2, 4, 6, 8, 8, 8}));
    EXPECT_FALSE(machine->IsWorking());
}

TEST_F(KitTest, ReplacesAWalkWithANewOne) {
    WorkerCom* worker = MakeWorker();
    std::string log;
    EXPECT_TRUE(worker->IsIdle());
    // The callback has already run when MoveTo returns, as no frame passes before the check.
    worker->MoveTo({0.1f, 0, 0}, {NoOwner, [&] { log += 'n'; }});
    EXPECT_EQ(log, "n") << "a very short walk ends immediately";
    worker->MoveTo({4, 0, 0}, {NoOwner, [&] { log += 'a'; }});
    Engine::Run(0.5);
    // At speed 2 the worker is about 1 of 4 units along. The new walk drops the old callback, so
    // 'a' never appears in the log.
    worker->MoveTo({0, 0, 3}, {NoOwner, [&] { log += 'b'; }});
    Engine::Run(5);
    EXPECT_EQ(log, "nb");
    EXPECT_EQ(worker->Object()->Position(), Vector3(0, 0, 3));
    worker->MoveTo({4, 0, 3}, {NoOwner, [&] { log += 'c'; }});
    Engine::Run(0.5);
    Vector3 here = worker->Object()->Position();
    // A walk to the present position ends the one under way as well: the agent must give up its
    // old target, or the worker would go on to x 4.
    worker->MoveTo(here, {NoOwner, [&] { log += 's'; }});
    Engine::Run(5);
    EXPECT_EQ(log, "nbs");
    EXPECT_EQ(worker->Object()->Position(), here) << "the person stays when told to";
}

TEST_F(KitTest, CarriesCratesFromHeapToHeap) {
    WorkerCom* worker = MakeWorker();
    auto* from = MakePile<BasePileCom>(5, {2, 0, 0});
    auto* to = MakePile<BasePileCom>(5, {2, 0, 2});
    from->providePos = from->Object();
    from->Receive(2);
    worker->providers = {from};
    worker->ChangeState(std::make_shared<WorkerIdleState>(worker));
    // The idle state looks for a pair of heaps; a crate reserved without a place to bring it would
    // be blocked for others.
    Engine::Run(1.5);
    EXPECT_EQ(from->currentOccupyNum, 0) << "without a receiver, no crate is reserved";
    worker->receivers = {to};
    Engine::Run(1);
    EXPECT_EQ(from->currentOccupyNum, 1);
    worker->animCom = worker->Object()->Add<AnimCom>();
    worker->Work(from, to);
    // The animation events move the crate, not the arrival at the heap: "pickup" takes one from
    // the first heap, 2 to 1, and "drop" adds it to the second. No frame runs between the two.
    worker->animCom->OnAnimEvt("pickup");
    EXPECT_TRUE(worker->caseObj->ActiveSelf());
    EXPECT_EQ(from->currentCaseNum, 1);
    worker->animCom->OnAnimEvt("drop");
    EXPECT_FALSE(worker->caseObj->ActiveSelf());
    EXPECT_EQ(to->currentCaseNum, 1);
    Engine::Run(5);
    EXPECT_TRUE(worker->IsIdle());
    EXPECT_EQ(worker->Object()->Position(), Vector3(2, 0, 2));
}

TEST_F(KitTest, MovesAQueueForward) {
    auto* queue = GameObject::Create("Queue")->Add<QueueCom>();
    queue->enterPos = At({0, 0, 9});
    for (int i = 0; i < 3; ++i) queue->queuePos.push_back(At({float(i), 0, 0}));
    Guest guests[4];
    for (Guest& guest : guests) {
        queue->AddPeople(&guest);
        // A guest who finds the queue full is not told to move and so has no callback to run.
        if (!guest.arrive) continue;
        // The first arrival makes the queue send the guest on to a position, which stores the
        // callback for the second.
        guest.Arrive();  // at the entrance
        guest.Arrive();  // at the position in the queue
    }
    EXPECT_FALSE(queue->IsInsde(&guests[3])) << "the queue has three positions";
    EXPECT_TRUE(queue->AllPeopleInPosition());
    EXPECT_EQ(guests[2].place, Vector3(2, 0, 0));
    EXPECT_EQ(guests[2].log, "0i");

    // The guest in front is returned and released, and the others move up one place: x 1 to 0 and
    // x 2 to 1, which leaves the last position open.
    EXPECT_EQ(queue->QueueMoveForward(), &guests[0]);
    EXPECT_EQ(guests[0].log, "0ix");
    EXPECT_FALSE(guests[0].currentQueue);
    EXPECT_EQ(guests[1].place, Vector3(0, 0, 0));
    EXPECT_EQ(guests[2].place, Vector3(1, 0, 0));
    EXPECT_EQ(queue->GetOpenQueuePosNum(), 1);
    queue->CleanPeoples();
    EXPECT_EQ(queue->QueueMoveForward(), nullptr);
}

TEST_F(KitTest, UnloadsAForkliftOneCrateAtATime) {
    auto* lift = At({0, 0, 0})->Add<ForkliftCom>();
    lift->casePosRoot = At({0, 0, 0});
    // The lift shows its load by switching these children on and off, so there must be one for
    // each unit of capacity.
    for (int i = 0; i < lift->GetCapacity(); ++i) GameObject::Create("Case", lift->casePosRoot.Get());
    Engine::Step(0.02);
    EXPECT_EQ(lift->GetCurrentCaseNum(), 0);
    lift->Take(4);
    EXPECT_EQ(lift->GetCurrentCaseNum(), 4);
    // One crate goes at once and the rest follow over time: 4 to 3 now, 2 after 0.15 s, then 1.
    // The first child is still shown at the end, so crates leave from the back of the list.
    lift->Give(3);
    EXPECT_EQ(lift->GetCurrentCaseNum(), 3);
    Engine::Run(0.15);
    EXPECT_EQ(lift->GetCurrentCaseNum(), 2);
    Engine::Run(1);
    EXPECT_EQ(lift->GetCurrentCaseNum(), 1);
    EXPECT_TRUE(lift->casePosRoot->Child(0)->ActiveSelf());
}

TEST_F(KitTest, MovesTrailersBoatsAndThrownFish) {
    GameObject* car = At({5, 0, 0});
    GameObject* trailer = At({0, 0, 0});
    auto* follow = trailer->Add<FollowCarCom>();
    // The trailer starts 5 units behind and is pulled up to the set distance of 2, measured
    // without height.
    follow->targetTrans = car;
    follow->distance = 2;
    Engine::Step(0.02);
    Engine::Step(0.02);
    EXPECT_NEAR(OrrinExtension::DistanceXZ(trailer->Position(), car->Position()), 2, 0.1f);

    auto* line = GameObject::Create("Line")->Add<Spline>();
    line->SetPoints({{0, 0, 0}, {0, 0, 4}, {0, 0, 8}}, false, Spline::Shape::Straight);
    GameObject* boat = At({0, 0, 0});
    boat->Add<Follower>()->SetLoops(false);
    auto* runner = boat->Add<BendraSplineRunerCom>();
    runner->SetSpline(line, 2);
    Engine::Run(1);
    EXPECT_NEAR(boat->Position().z, 2, 0.1f);
    // The 1 is the index of a point, here z 4. Half a second backwards at speed 4 covers 2 units
    // and ends at z 2.
    runner->SetToPos(1);
    runner->GoBack(true);
    // A stop in between must not turn the boat round: it still goes backwards once it has speed
    // again.
    runner->SetSpeed(0);
    runner->SetSpeed(4);
    Engine::Run(0.5);
    EXPECT_NEAR(boat->Position().z, 2, 0.1f);
    EXPECT_TRUE(runner->IsBacking());

    auto* thrower = GameObject::Create("Thrower")->Add<RadarPathCom>();
    thrower->endPosition = {4, 0, 0};
    GameObject* fish = At({0, 0, 0});
    int landed = 0;
    thrower->PlayPath(fish, 1, {NoOwner, [&] { ++landed; }});
    Engine::Run(0.5);
    // Halfway through a throw of 1 s the fish is at its top, 10 * 1 * 1 / 8 = 1.25.
    EXPECT_NEAR(fish->Position().y, 1.25f, 0.1f);
    Engine::Run(1);
    EXPECT_EQ(landed, 1);
}

TEST_F(KitTest, FliesCoinsToTheirTarget) {
    // With a stop of 0.2 the coin arrives; with 0 it does not within the time of the test, so no
    // callback comes and nothing is removed.
    struct {
        float stop;
        bool autoDestroy;
        int arrived;
    } const cases[] = {{0.2f, true, 1}, {0.2f, false, 1}, {0, true, 0}};
    for (const auto& c : cases) {
        Ref<GameObject> coin = At({1, 0, 3});
        Ref<BezierFlyCom> flight = coin->Add<BezierFlyCom>();
        flight->autoDestroy = c.autoDestroy;
        Vector3 there(0, 0, 0);
        int arrived = 0;
        flight->WorldFlyTo(0.5f, {7, 4, 0}, 1, c.stop, true, {NoOwner, [&](GameObject* who) { ++arrived; there = who->Position(); }});
        Engine::Run(0.4);
        EXPECT_EQ(coin->Position(), Vector3(1, 0, 3)) << "it waits";
        Engine::Run(3);
        EXPECT_EQ(arrived, c.arrived);
        // The flight component goes after arrival in both cases, while the coin itself goes only
        // with autoDestroy. The callback can still read the coin's position, which is exactly the
        // target.
        EXPECT_EQ(bool(flight), !c.arrived);
        EXPECT_EQ(bool(coin), !c.arrived || !c.autoDestroy);
        EXPECT_EQ(there, c.arrived ? Vector3(7, 4, 0) : Vector3(0, 0, 0));
    }
}

TEST_F(KitTest, BurstsCoinsAndReportsTheEndOnce) {
    std::vector<GameObject*> coins;
    for (int i = 0; i < 4; ++i) coins.push_back(Templates::Parse("<Object at='5 5'><Image/></Object>", "Coin.xml")->Build());
    int told = 0;
    // The empty list and the four coins share one counter, which must end at 1: the report comes
    // once for a whole burst, not once for each coin.
    CoinEffCom::BoomAndFlyTo({}, 40, 1, {NoOwner, [&] { ++told; }});
    CoinEffCom::BoomAndFlyTo(coins, 40, 1, {NoOwner, [&] { ++told; }});
    Engine::Run(0.31);
    EXPECT_EQ(told, 0);
    Engine::Run(1);
    EXPECT_EQ(told, 1);
    for (GameObject* coin : coins) {
        EXPECT_LT(glm::distance(coin->LocalPosition(), Vector3(5, 5, 0)), 40.1f);
        EXPECT_NE(coin->LocalPosition(), Vector3(5, 5, 0));
        // The fade acts on the Image of the child, which is why the template has one.
        EXPECT_NEAR(coin->Child(0)->Get<Image>()->Alpha(), 0.1f, 0.001f);
    }
}
