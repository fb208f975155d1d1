#include "../../models/Witness.h"
#include "FactoryTest.h"
#include "engine/render/Model.h"
#include "missions/collection/CollectionModel.h"
#include "world/production/BeltEnergeSystem.h"
#include "world/production/EmptyCasesCom.h"
#include "world/production/EndConveyorBelt.h"
#include "world/production/MainConveyorBeltCom.h"
#include "world/production/RoomCom.h"

class BeltTest : public FactoryTest {
protected:
    MainConveyorBeltCom* MainBelt(float length, int wharf = 1) {
        auto* belt = LayBelt<MainConveyorBeltCom>("MainCurvy", length);
        belt->SetBeltId(wharf);
        belt->Init(nullptr);
        return belt;
    }
    EndConveyorBelt* EndBelt(float length) {
        auto* belt = LayBelt<EndConveyorBelt>("EndCurvy", length, {0, 0, -20});
        belt->Init(player().GetRoomById(1), 0);
        return belt;
    }
    // Puts a crate into the nearest slot, as if it had ridden there.
    static void PutOn(SlotBelt& belt, CasesCom* crate, float place, bool isEndBelt) {
        crate->SetIsEndBelt(isEndBelt);
        ASSERT_TRUE(belt.GetEmptyByPos(place)->AddCase(crate, false, 0));
    }
};

TEST_F(BeltTest, FillsItsSlotsFromTheSavedGame) {
    Start();
    player().GetWharfById(1)->SetMainEmptyCasesInfo(std::vector<EmptyCaseInfo>(31, {.casesCount = 1}));
    MainConveyorBeltCom* belt = MainBelt(50);
    ASSERT_EQ(belt->Slots().size(), 29u);
    EXPECT_NEAR(belt->Slots().front()->Position(), 0.724f, 0.001f);
    EXPECT_NEAR(belt->Slots().back()->Position(), 49, 0.01f);
    EXPECT_EQ(Crates().size(), 29u);
    EXPECT_EQ(MainBelt(1.6f)->GetEmptyByPos(0), nullptr);
}

TEST_F(BeltTest, RestoresItsCratesInOrder) {
    Start();
    MainConveyorBeltCom* belt = MainBelt(20);
    for (float place : {3.0f, 9.0f, 15.0f}) PutOn(*belt, Crate(place < 5 ? SeafoodType::Scallop : SeafoodType::Salmon, ProcessType::Processed, int(place)), place, false);
    Engine::Run(4);  // the front crate has left the belt, the others have moved on
    PutOn(*belt, Crate(SeafoodType::Scallop, ProcessType::Processed, 2), 2, false);
    belt->SaveEmptyCasesData();
    auto kinds = [](SlotBelt& b) {
        std::vector<std::string> all;
        for (const auto& slot : b.Slots())
            if (slot->HaveCase()) all.push_back(slot->GetEmptyCaseInfo().ToString());
        return all;
    };
    std::vector<std::string> before = kinds(*belt);
    EXPECT_EQ(before, (std::vector<std::string>{"Scallop-Processed-2-False", "Scallop-Processed-3-False", "Salmon-Processed-9-False"}));
    belt->Object()->Destroy();
    EXPECT_EQ(kinds(*MainBelt(20)), before);
}

TEST_F(BeltTest, RestoresTheCratesOfEachBelt) {
    Start();
    auto lay = [&] {
        GameObject* object = GameObject::Create("Room");
        GameObject::Create("Machines", object);
        for (float z : {-20.0f, -30.0f}) LayBelt<EndConveyorBelt>("EndCurvy", 20, {0, 0, z})->Object()->SetParent(object);
        auto* room = object->Add<RoomCom>();
        room->Init(player().GetRoomById(1));
        return std::vector<SlotBelt*>{MainBelt(20, 1), MainBelt(20, 2), room->endConveyorBelt()[0], room->endConveyorBelt()[1]};
    };
    auto boxes = [](const std::vector<SlotBelt*>& belts) {
        std::vector<std::vector<int>> all;
        for (SlotBelt* belt : belts) {
            all.emplace_back();
            for (const auto& slot : belt->Slots()) all.back().push_back(slot->HaveCase() ? slot->GetCases()->CasesCount() : 0);
        }
        return all;
    };
    std::vector<SlotBelt*> belts = lay();
    for (int i = 0; i < 4; ++i) PutOn(*belts[size_t(i)], Crate(SeafoodType::Salmon, ProcessType::Processed, i + 1), 4.0f * float(i + 1), i >= 2);
    auto before = boxes(belts);
    for (SlotBelt* belt : belts) belt->SaveEmptyCasesData();
    for (SlotBelt* belt : belts) belt->Object()->Destroy();
    EXPECT_EQ(boxes(lay()), before);
}

TEST_F(BeltTest, TapAddsEnergyAndSpeed) {
    struct {
        float before, after, rush;
    } cases[] = {{50, 55, 0.5f}, {94, 99, 0.5f}, {94.5f, 99.5f, 5}};
    for (auto c : cases) {
        SCOPED_TRACE(c.before);
        Start();
        WharfIndex first{0};
        player().GetCurrentNormalChapter()->SetBeltEnerge(first, c.before);
        BeltEnergeSystem energy;
        energy.Init();
        energy.AddActiveTime(first, 5);
        EXPECT_FLOAT_EQ(energy.GetTimeCounter(first)->CurrentTime(), c.after);
        EXPECT_FLOAT_EQ(energy.GetAccTime(first), c.rush);
    }
}

TEST_F(BeltTest, StopsWithoutEnergyUnlessItHasAManager) {
    Start();
    player().GetCurrentNormalChapter()->SetBeltEnerge(WharfIndex(0), 0.5f);
    MainConveyorBeltCom* belt = MainBelt(20);
    BeltEnergeSystem::Inst().Init();
    auto moves = [&] {
        float before = belt->Slots().front()->Position();
        Engine::Run(0.2);
        return belt->Slots().front()->Position() != before;
    };
    EXPECT_TRUE(moves());
    Engine::Run(1);
    EXPECT_FALSE(moves());
    player().GetManagersByType(eManagerType::Selling)[0]->SetUsedCardNum(1);
    EXPECT_TRUE(moves());
}

TEST_F(BeltTest, CratesPayForTaps) {
    struct {
        const char* income;
        bool isFloor;
        int pay;
    } cases[] = {{"12345", false, 395}, {"12345", true, 123}, {"50", true, 1}};
    for (auto c : cases) {
        SCOPED_TRACE(c.pay);
        auto tables = Tables();
        for (auto& chapter : tables->m_ChapterData) chapter.K = 1;
        tables->m_MachineData[0].Income = c.income;
        tables->m_MachineData[0].IncomeValue = "0";
        tables->m_MachineData[0].NeedTime = 60;
        tables->m_MachineData[0].NeedTimeValue = 0;
        Start(tables);
        machine().SetUnlocked(true);
        CasesCom* crate = Crate(SeafoodType::Salmon, ProcessType::Raw);
        PutOn(*MainBelt(20), crate, 5, false);
        crate->SetClickTimes(1, c.isFloor);
        auto taps = Hear(Events::OnClickFish), coins = Hear(Events::AddMultiCoinEffect);
        BigInteger before = player().GetMoney();
        crate->OnClick();
        crate->OnClick();  // no taps are left
        EXPECT_EQ(player().GetMoney() - before, c.pay);
        ASSERT_EQ(taps->size(), 1u);
        EXPECT_EQ(taps->at(0).Get<float>(0), 0.5f);
        EXPECT_EQ(coins->size(), 1u);
    }
}

TEST_F(BeltTest, TappedCrateReachesTheNextProcessingStep) {
    Start();
    Witness witness;
    CasesCom *crate = Crate(SeafoodType::Scallop, ProcessType::Raw), *other = Crate(SeafoodType::Scallop, ProcessType::Raw);
    auto open = [](CasesCom* which, bool isOpen) { EvtDispatcher::Trigger(Events::OnDestroyFishBubble, {which->Object()->InstanceId(), isOpen}); };
    PutOn(*MainBelt(20), crate, 5, false);
    open(crate, true);
    EXPECT_EQ(crate->GetProcessType(), ProcessType::Raw) << "a crate that wasn't tapped isn't opened";
    crate->SetIsEndBelt(true);
    crate->ClickFish();
    EXPECT_FALSE(crate->Clicked());
    crate->SetIsEndBelt(false);
    for (int tap = 0; tap < 3; ++tap) crate->ClickFish();
    Engine::Run(0.15);
    EXPECT_GT(std::abs(crate->Object()->LocalScale().x - 1), 0.01f);
    Engine::Run(0.5);
    EXPECT_EQ(crate->Object()->LocalScale(), Vector3(1));
    open(other, true);
    EXPECT_EQ(crate->GetProcessType(), ProcessType::Raw);
    witness.Heard();
    open(crate, true);
    open(crate, true);
    EXPECT_EQ(crate->GetProcessType(), ProcessType::Processed);
    EXPECT_EQ(witness.Heard(), std::vector<std::string>{"count complete Prop 102"}) << "the product counts once, however often the crate was tapped";
    crate->ClickFish();
    EXPECT_FALSE(crate->Clicked()) << "a crate at its line's last step ignores taps";
    other->ClickFish();
    open(other, false);  // a worker has taken the crate
    EXPECT_FALSE(other->Clicked());
    EXPECT_EQ(other->GetProcessType(), ProcessType::Raw);
}

TEST_F(BeltTest, ResetCrateIsAsNew) {
    Start();
    CasesCom* crate = Crate(SeafoodType::Salmon, ProcessType::Processed, 3);
    MainConveyorBeltCom* belt = MainBelt(20);
    PutOn(*belt, crate, 5, true);
    crate->SetClickTimes(2, true);
    crate->Object()->SetAngles({0, 90, 0});
    crate->Object()->SetLocalScale(Vector3(2));
    auto told = Hear(Events::OnDestroyFishBubble);
    crate->ToReset();
    ASSERT_EQ(told->size(), 1u);
    EXPECT_EQ(told->at(0).Get<int>(0), crate->Object()->InstanceId());
    EXPECT_EQ(crate->CasesCount(), 1);
    EXPECT_EQ(crate->GetClickTimes(), 0);
    EXPECT_FALSE(crate->IsFloor());
    EXPECT_FALSE(crate->IsEndBelt());
    EXPECT_EQ(crate->PosTrans(), nullptr);
    EXPECT_FALSE(belt->GetEmptyByPos(5)->HaveCase());
    EXPECT_EQ(crate->Object()->Parent(), nullptr);
    EXPECT_EQ(crate->Object()->LocalScale(), Vector3(1));
    EXPECT_NEAR(crate->Object()->Angles().y, 0, 0.01f);
}

// A released crate's look is used again for the next crate.
TEST_F(BeltTest, RawShrimpCratesShowOneOfThreeLooks) {
    Start();
    std::map<std::string, int> looks;
    for (int i = 0; i < 60; ++i) {
        CasesCom* crate = Crate(SeafoodType::Shrimp, ProcessType::Raw);
        std::vector<Model*> shown = crate->Object()->GetAllInChildren<Model>();
        ASSERT_EQ(shown.size(), 1u);
        ++looks[shown[0]->ModelName()];
        if (i % 2) resources.ReleasePrefab(crate);
    }
    EXPECT_EQ(looks.size(), 3u);
}

TEST_F(BeltTest, ResetCrateStopsWaitingForASlot) {
    Start();
    MainConveyorBeltCom* belt = MainBelt(20);
    CasesCom *first = Crate(SeafoodType::Salmon, ProcessType::Processed), *next = Crate(SeafoodType::Salmon, ProcessType::Processed);
    PutOn(*belt, first, 5, false);
    next->WaitEnterBelt(belt, 5, false, 0, false);
    next->ToReset();
    first->ToReset();
    Engine::Run(1);
    EXPECT_EQ(next->PosTrans(), nullptr);
}

TEST_F(BeltTest, SellsCratesThatTheWarehouseDoesNotStore) {
    for (bool isFinished : {true, false}) {
        SCOPED_TRACE(isFinished);
        auto tables = Tables();
        for (auto& fish : tables->m_FishData) fish.FirstPrice = "37";
        Teach(*tables, eManagerType::Selling, SkillType::SellPlus, 1.1f, {1.1f});
        Start(tables);
        if (!isFinished) machine().SetIncomeLv(100);  // now the line reaches the second processing step
        EndConveyorBelt* belt = EndBelt(20);
        PutOn(*belt, Crate(SeafoodType::Salmon, ProcessType::Processed, 3), 19, true);
        auto stored = Hear(Events::OnWareHouseCaseAdd);
        BigInteger before = player().GetMoney();
        Engine::Run(20);
        EXPECT_EQ(player().GetMoney() - before, isFinished ? 0 : 120);
        EXPECT_EQ(stored->size(), isFinished ? 1u : 0u);
        if (isFinished) {
            EXPECT_EQ(stored->at(0).Get<BigInteger>(1), 40);
        }
        EXPECT_TRUE(Crates().empty());
    }
}

// The prices in the tables stay the same while the machines' income jumps. So a box is worth at least 0.04% of a minute's income, times the
// selling manager's factor.
TEST_F(BeltTest, CratePricesGrowWithTheMachinesIncome) {
    auto tables = Tables();
    for (auto& fish : tables->m_FishData) fish.FirstPrice = "37";
    for (auto& chapter : tables->m_ChapterData) chapter.K = 1;
    tables->m_MachineData[0].IncomeValue = "0";
    tables->m_MachineData[0].NeedTime = 60;
    tables->m_MachineData[0].NeedTimeValue = 0;
    Teach(*tables, eManagerType::Selling, SkillType::SellPlus, 3, {3});
    for (auto [income, price] : {std::pair("50000", 3 * 37), {"10000000", 3 * 4000}}) {
        SCOPED_TRACE(income);
        tables->m_MachineData[0].Income = income;
        Start(tables);
        machine().SetUnlocked(true);
        EXPECT_EQ(Crate(SeafoodType::Salmon, ProcessType::Processed)->GetCasePrice(), price);
        EXPECT_EQ(CollectionModel(SeafoodType::Salmon, 1).GetPriceNum(), price);  // the recipe book shows the same price
    }
}

TEST_F(BeltTest, EndBeltTakesCratesFromTheMainBelt) {
    struct {
        int useIndex;
        double after;  // seconds to run; the crate leaves the main belt after 0.4
        float x, enters;
    } cases[] = {{0, 0.45, 20, 10.7f}, {1, 1.38, 13, 52.9f}};
    for (auto c : cases) {
        SCOPED_TRACE(c.useIndex);
        Start();
        for (int i = 0; i < c.useIndex; ++i) player().ChangeChapter();
        DataStatic::isSceneChange() = false;
        EndConveyorBelt* end = EndBelt(70);
        CasesCom* crate = Crate(SeafoodType::Scallop, ProcessType::Processed, 2);
        PutOn(*MainBelt(20), crate, 19.9f, false);
        crate->SetClickTimes(2, false);
        Engine::Run(c.after);
        ASSERT_EQ(Crates().size(), 1u);
        CasesCom* taken = Crates()[0];
        EXPECT_EQ(taken->GetClickTimes(), 2);
        EXPECT_EQ(taken->CasesCount(), 2);
        EXPECT_NEAR(taken->Object()->Position().x, c.x, 1);
        Engine::Run(1.5);
        ASSERT_TRUE(taken->PosTrans());
        EXPECT_TRUE(taken->IsEndBelt());
        EXPECT_NEAR(taken->PosTrans()->Position(), c.enters, 5);
        EXPECT_EQ(end->GetEmptyByPos(taken->PosTrans()->Position())->GetCases(), taken);
    }
}

TEST_F(BeltTest, FallenCratesPayOnlyIfRecyclingIsOn) {
    for (bool isRecycled : {false, true}) {
        auto tables = Tables();
        for (auto& fish : tables->m_FishData) fish.Price = "9";
        Teach(*tables, eManagerType::Selling, SkillType::SellPlus, 1, {1});
        Start(tables);
        AppStatic().IsRecycleSeafood = isRecycled;
        PutOn(*MainBelt(20), Crate(SeafoodType::Salmon, ProcessType::Raw), 19.5f, false);
        auto fallen = Hear(Events::OnSeafoodRecycle);
        BigInteger before = player().GetMoney();
        Engine::Run(4);
        EXPECT_EQ(player().GetMoney() - before, isRecycled ? 9 : 0);
        EXPECT_EQ(fallen->size(), 1u);
        EXPECT_TRUE(Crates().empty());
        EXPECT_NEAR(Mgr::resourcesMgr()->GetPrefabTrans(SeafoodType::Salmon, ProcessType::Raw, false)->LocalScale().y, 1, 0.01f) << "the next crate with this look has its full size";
    }
}
