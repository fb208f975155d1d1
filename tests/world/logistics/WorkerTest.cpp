#include "../production/FactoryTest.h"
#include "engine/anim/Animator.h"
#include "engine/assets/Template.h"
#include "engine/nav/NavAgent.h"
#include "spare/words/ExpansionMethod.h"
#include "world/logistics/ManagerPeopleCom.h"
#include "world/logistics/ManagersCtrlCom.h"
#include "world/logistics/PlayerAnimCom.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/production/EmptyCasesCom.h"
#include "world/production/MainConveyorBeltCom.h"
#include "world/production/ProcessingMachineCom.h"

class WorkerTest : public FactoryTest {
protected:
    WorkerBaseCom* Hire(Vector3 place = {0, 0, 0}) {
        GameObject* object = Templates::Build("Employee");
        object->SetPosition(place);
        auto* worker = object->Get<WorkerBaseCom>();
        worker->Init(0);
        return worker;
    }
};

// A machine with its worker, and a disabled belt, so that the test decides which crates pass.
class MachineWorkerTest : public WorkerTest {
protected:
    void Start(int perBatch) {
        auto tables = Tables();
        tables->m_MachineData[0].Output = {perBatch};
        tables->m_MachineData[0].OutputLevel = {1};
        tables->m_MachineData[0].NeedTime = 2;
        tables->m_MachineData[0].NeedTimeValue = 0;
        FactoryTest::Start(tables);
        FactoryTest::machine().SetUnlocked(true);
        machine = Templates::Build("MachineSalmon")->Get<ProcessingMachineCom>();
        machine->Init(&FactoryTest::machine());
        machine->AddedItem(GameObject::Create("AddedItem"));
        belt = LayBelt<MainConveyorBeltCom>("MainCurvy", 40, {-10, 0, 4});
        belt->SetBeltId(1);
        belt->Init(nullptr);
        belt->SetEnabled(false);
        machine->_mainConveyorBeltCom = belt;
        machine->WorkerToWork();
    }
    CasesCom* Offer(SeafoodType seafood = SeafoodType::Salmon, ProcessType stage = ProcessType::Raw) {
        CasesCom* crate = Crate(seafood, stage);
        EXPECT_TRUE(Passing()->AddCase(crate, false, 0));
        return crate;
    }
    EmptyCasesCom* Passing() { return belt->GetEmptyByPos(machine->SplineInPos()); }

    ProcessingMachineCom* machine = nullptr;
    MainConveyorBeltCom* belt = nullptr;
};

TEST_F(WorkerTest, WalkCanBeReplacedOrContinued) {
    Start();
    WorkerBaseCom* worker = Hire();
    std::string way;
    worker->OnMoveCompelete().Add({worker, [&] { way += '.'; }});
    worker->WalkTo({9, 0, 0}, {worker, [&] { way += "never"; }});
    worker->WalkTo({2, 0, 0}, {worker, [&] {
        way += 'a';
        worker->WalkTo({2, 0, 2}, {worker, [&] { way += 'b'; }});
    }});
    Engine::Run(4);
    EXPECT_EQ(way, ".a.b");
    EXPECT_NEAR(worker->Object()->Position().z, 2, 0.1f);
    EXPECT_TRUE(worker->IsStopped());
}

TEST_F(WorkerTest, StuckWorkerCountsAsArrived) {
    Start();
    Templates::Parse("<NavFloor size='20 20'/>", "Floor.xml")->Build();
    WorkerBaseCom* worker = Hire();
    worker->GetAgent()->SetSpeed(0.001f);
    bool arrived = false;
    worker->WalkTo({5, 0, 0}, {worker, [&] { arrived = true; }});
    Engine::Run(1);
    EXPECT_FALSE(arrived);
    Engine::Run(3);
    EXPECT_TRUE(arrived);
}

// Two workers meet in a lane that is too narrow for both.
TEST_F(WorkerTest, BlockedWorkerShowsTheIdleAnimation) {
    Start();
    Templates::Parse("<NavFloor size='20 0.9'/>", "Floor.xml")->Build();
    WorkerBaseCom *one = Hire({-3, 0, 0}), *other = Hire({3, 0, 0});
    for (WorkerBaseCom* worker : {one, other}) worker->GetAgent()->SetAvoidance(NavAgent::Avoidance::Medium);
    one->WalkTo({6, 0, 0});
    other->WalkTo({-6, 0, 0});
    Engine::Run(0.5);
    EXPECT_TRUE(one->GetAnim()->IsPlaying("Walk"));
    Engine::Run(1.3);
    EXPECT_FALSE(one->IsStopped());
    EXPECT_TRUE(one->GetAnim()->IsPlaying("Idle"));
    other->Object()->SetActive(false);
    Engine::Run(0.5);
    EXPECT_TRUE(one->GetAnim()->IsPlaying("Walk"));
    EXPECT_GT(one->Object()->Position().x, 0.3f);
}

// Two workers block a narrow lane that has a corner. A third worker must neither wait for ever nor leave the lane.
TEST_F(WorkerTest, BlockedWorkerStillReachesTheDoor) {
    Start();
    Templates::Parse("<NavFloor corners='0 0 0, 0 0 10, 10 0 10, 10 0 8.6, 1.4 0 8.6, 1.4 0 0'/>", "Lane.xml")->Build();
    const Vector3 door(9.5f, 0, 9.3f), inside(11, 0, 9.3f);
    WorkerBaseCom* worker = Hire({0.7f, 0, 0.5f});
    for (float x : {0.35f, 1.05f}) Hire({x, 0, 5});
    worker->GetAgent()->SetAvoidance(NavAgent::Avoidance::Low);
    worker->GetAgent()->SetRadius(0.2f);
    Routine way = worker->GoIn(door, inside);
    for (int i = 0; i < 20 * 30 && !HasFailure(); ++i) {
        Engine::Step(1.0 / 30);
        const Vector3 at = worker->Object()->Position();
        EXPECT_FALSE(at.x > 1.5f && at.z < 8.5f) << "the worker left the lane at " << at.x << " " << at.z;
    }
    EXPECT_LT(glm::distance(worker->Object()->Position(), inside), 0.01f);
    EXPECT_EQ(worker->GetAgent()->GetAvoidance(), NavAgent::Avoidance::Low);  // the worker avoids others again on the next walk
}

TEST_F(WorkerTest, NeverArrivesAfterThePlayerLeavesTheWorld) {
    Start();
    WorkerBaseCom* worker = Hire();
    bool arrived = false;
    worker->WalkTo({1, 0, 0}, {worker, [&] { arrived = true; }});
    EvtDispatcher::Trigger(Events::OnSceneChange);
    worker->WalkTo({0, 0, 1}, {worker, [&] { arrived = true; }});
    Engine::Run(3);
    EXPECT_FALSE(arrived);
}

// The worker takes a crate during a walk, stands still for a moment, and continues.
TEST_F(WorkerTest, PausesAfterTakingACrateAndContinues) {
    Start();
    WorkerBaseCom* worker = Hire();
    CasesCom* crate = Crate(SeafoodType::Salmon, ProcessType::Processed);
    std::string told;
    worker->WalkTo({9, 0, 0}, {worker, [&] { told += "there"; }});
    Engine::Run(0.5);
    worker->AddCases(crate, {worker, [&] { told += "taken "; }});
    Engine::Run(0.3);
    EXPECT_LT(glm::length(crate->Object()->LocalPosition()), 0.01f);
    Vector3 place = worker->Object()->Position();
    worker->SetWalkSpeed(2);  // a speed-up begins
    Engine::Run(0.3);
    EXPECT_LT(glm::distance(worker->Object()->Position(), place), 0.1f);
    EXPECT_EQ(told, "");
    Engine::Run(0.3);
    EXPECT_EQ(told, "taken ");
    EXPECT_EQ(worker->GetAgent()->Speed(), 6);
    Engine::Run(4);
    EXPECT_EQ(told, "taken there");
}

TEST_F(WorkerTest, EmptiesHandsAfterADelay) {
    Start();
    WorkerBaseCom* worker = Hire();
    Ref<GameObject> look = resources.GetPrefabTrans(SeafoodType::Salmon, ProcessType::Raw, false);
    worker->AddGoToHand(look.Get(), {0, 0, 0}, {0, 1, 0});
    GameObject* hand = look->Parent();
    worker->LaterResetMachineData(0.2f);
    worker->LaterResetMachineData(1);  // replaces the first call
    Engine::Run(0.9);
    EXPECT_EQ(look->Parent(), hand);
    EXPECT_TRUE(worker->GetAnim()->IsPlaying("CarryIdle"));
    Engine::Run(0.2);
    EXPECT_FALSE(look && look->Parent() == hand);
    EXPECT_TRUE(worker->GetAnim()->IsPlaying("Idle"));
}

TEST_F(WorkerTest, SleepBubbleFollowsTheSpeed) {
    Start();
    PlayerAnimCom* figure = Hire()->GetAnim();
    figure->ChangeDozeItemSpeed(2);  // has no effect, because the worker isn't asleep
    figure->ShowDozeItem();
    GameObject* bubble = figure->GetAnimator()->Object()->Find("Head/prop_bubble");
    Engine::Run(1);
    float size = bubble->LocalScale().x;
    figure->ChangeDozeItemSpeed(2);
    EXPECT_NEAR(bubble->LocalScale().x, size, 0.01f) << "the bubble's size doesn't jump when the speed changes";
    Engine::Run(0.5);
    EXPECT_NEAR(bubble->LocalScale().x, 1.2f, 0.01f);
    Engine::Run(1);
    EXPECT_NEAR(bubble->LocalScale().x, 0.3f, 0.01f);

    float length = figure->GetClipLength("Walk");
    figure->SetSpeed(2);
    EXPECT_FLOAT_EQ(figure->GetRealClipLength("Walk"), length / 2);
    EXPECT_FLOAT_EQ(figure->GetRealClipLength("Walk", 0.5f), length * 2);
    EXPECT_TRUE(std::isinf(figure->GetRealClipLength("Walk", -3)));
}

TEST_F(MachineWorkerTest, GapTimeComesFromTheMachinesBelt) {
    Start(1);
    WorkerBaseCom& worker = *machine->Worker();
    EXPECT_NE(belt->GetCaseGapTime(), 0.3f);
    EXPECT_EQ(ExpansionMethod::GetCaseGapTime(worker), belt->GetCaseGapTime());
    EXPECT_EQ(ExpansionMethod::GetCaseGapTime(*Hire()), 0.3f) << "no machine";
    belt->Object()->Destroy();
    EXPECT_EQ(ExpansionMethod::GetCaseGapTime(worker), 0.3f);
}

TEST_F(MachineWorkerTest, TakesOnlyCratesThatTheMachineNeeds) {
    Start(2);
    for (auto [seafood, stage] : {std::pair{SeafoodType::Scallop, ProcessType::Raw}, {SeafoodType::Salmon, ProcessType::Processed}}) {
        CasesCom* passes = Offer(seafood, stage);
        Engine::Run(1);
        EXPECT_EQ(Passing()->GetCases(), passes);
        resources.ReleasePrefab(passes);
    }
    Offer();
    Engine::Run(1);
    EXPECT_FALSE(Passing()->HaveCase());
    Offer();
    Engine::Run(1);
    CasesCom* tooMuch = Offer();
    Engine::Run(2);
    EXPECT_EQ(Passing()->GetCases(), tooMuch);
}

// Crates of the same seafood can look different.
TEST_F(MachineWorkerTest, CrateKeepsItsLookOnTheWorkersArms) {
    Start(4);
    GameObject* look = Offer()->Boxes().at(0);
    Engine::Run(1);
    EXPECT_TRUE(look->IsChildOf(machine->Worker()->Object()));
}

TEST_F(MachineWorkerTest, PutsTheProductOnTheBeltAndContinues) {
    Start(1);
    Offer();
    Engine::Run(12);
    ASSERT_EQ(Crates().size(), 1u);
    CasesCom* made = Crates()[0];
    EXPECT_EQ(made->GetProcessType(), ProcessType::Processed);
    ASSERT_TRUE(made->PosTrans());
    EXPECT_EQ(made->PosTrans(), belt->GetEmptyByPos(machine->SplineOutPos()));
    Offer();
    Engine::Run(1);
    EXPECT_FALSE(Passing()->HaveCase());
}

TEST_F(MachineWorkerTest, WaitsForTheNextCrateIfOneDisappears) {
    Start(1);
    CasesCom* lost = Offer();
    Engine::Run(0.1);
    EXPECT_FALSE(Passing()->HaveCase());
    resources.ReleasePrefab(lost);
    Engine::Run(1);
    EXPECT_TRUE(machine->CanAddFish());
    Offer();
    Engine::Run(1);
    EXPECT_FALSE(machine->CanAddFish());
}

TEST_F(WorkerTest, HiredManagersAppearAtTheirPosts) {
    Start();
    auto* root = GameObject::Create("Managers");
    for (const char* group : {"Carry", "Transport", "Order", "Sell", "RestaurantCarry", "Sailing"}) {
        GameObject* posts = GameObject::Create(group, root);
        for (int i = 0; i < 4; ++i) Templates::Build("ManagerPlace", posts);
    }
    player().GetManagersByType(eManagerType::Selling)[1]->SetUsedCardNum(1);
    auto* control = root->Add<ManagersCtrlCom>();
    control->Init();
    auto isThere = [](const ManagerPeopleCom* figure) { return figure->Object()->Find("Body")->ActiveSelf(); };
    EXPECT_FALSE(isThere(control->higherManager()[0]));
    EXPECT_TRUE(isThere(control->higherManager()[1]));
    // Order managers for cash have the first posts, then those for stars, then those for time.
    EXPECT_EQ(control->orderManager()[3]->managerId, player().GetManagersByType(eManagerType::OrderStar)[0]->GetId());
    const ManagerPeopleCom* unused = control->higherManager()[3];  // there is one more post than managers
    EXPECT_EQ(unused->managerId, -1);
    EXPECT_FALSE(unused->Object()->Get<BoxCollider>()->Enabled()) << "an unused post takes no taps";
    ManagerPeopleCom* porter = control->carryManager()[0];
    player().GetManagerById(porter->managerId)->SetUsedCardNum(1);
    EXPECT_TRUE(isThere(porter));
    auto dressed = Hear(Events::OnShowMachineManager);
    player().GetManagersByType(eManagerType::Machiem)[0]->SetUsedCardNum(1);
    EXPECT_EQ(dressed->size(), 1u);
}
