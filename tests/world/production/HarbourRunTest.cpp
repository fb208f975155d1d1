// The running starter harbour: ships, belts, machines and workers together.
#include "../../../tools/player/KeepBeltsRunning.h"
#include "../../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "engine/physics/Collider.h"
#include "engine/render/WorldCamera.h"
#include "engine/scene/Scene.h"
#include "engine/tween/Tween.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/IRewardedVideos.h"
#include "ui/pieces/EVipType.h"
#include "world/presentation/BubbleRequests.h"
#include "world/presentation/SpeechBubbles.h"
#include "world/production/BeltEnergeSystem.h"
#include "world/production/CasesCom.h"
#include "world/production/EmptyCasesCom.h"
#include "world/production/FishGeneratorMachineCom.h"
#include "world/production/MainConveyorBeltCom.h"
#include "world/production/ProcessingMachineCom.h"
#include "world/production/SplineInitCom.h"
#include "world/production/WharfCom.h"

class HarbourRunTest : public HarbourTest {
protected:
    void SetUp() override {
        HarbourTest::SetUp();
        Log::Clear();
    }
    static PlayerModel& player() { return *DataStatic::player(); }
    // Builds everything that the starter harbour has.
    static void BuildAll() {
        player().SetMoney(BigInteger(1000000), false);
        for (int id : {1, 2}) player().GetMachineById(id)->OnClickBuild();
        player().GetWharfById(2)->OnClickBuild();
        for (int id : {4, 5}) player().GetMachineById(id)->OnClickBuild();
    }
    static void ExpectNoError() {
        for (const std::string& line : Log::Find("error: ")) ADD_FAILURE() << line;
    }
    Tracked ear;
};

TEST_F(HarbourRunTest, NoCrateOrCoinIsLostInHalfAnHour) {
    BuildAll();
    // Each raw crate that was ever seen must have been taken by a worker, have fallen off its belt, or still exist.
    std::set<int> made;
    std::map<int, int> told;  // OnDestroyFishBubble events of each crate: one when taken, one when removed
    int fallen = 0;
    auto on = [this](Events event, auto hear) { EvtDispatcher::AddListener(event, {&ear, hear}); };
    on(Events::OnDestroyFishBubble, [&](const EventArgs& args) { ++told[args.Get<int>(0)]; });
    on(Events::OnSeafoodRecycle, [&](const EventArgs&) { ++fallen; });
    // All money must come with an effect that shows the same amount.
    BigInteger money = player().GetMoney();
    on(Events::AddMultiCoinEffect, [&](const EventArgs& args) {
        BigInteger now = player().GetMoney();
        EXPECT_EQ(StringUtils::GetNumStr(now - std::exchange(money, now)), args.Get<std::string>(1));
    });

    std::map<int, double> alone;  // by crate id: since when it waits for a slot or carrier
    for (int step = 0; step < 30 * 60 * 5; ++step) {
        for (int i = 0; i < 6; ++i) Engine::Step(1.0 / 30);
        KeepBeltsRunning();
        std::map<int, double> now;
        for (CasesCom* crate : Scenes::FindAll<CasesCom>(true)) {
            int id = crate->Object()->InstanceId();
            if (crate->GetProcessType() == ProcessType::Raw) made.insert(id);
            GameObject* holder = crate->Object()->Parent();  // a crate whose parent is a machine isn't carried: it waits
            if ((holder && !holder->Get<ProcessingMachineCom>()) || Tweens::IsTweening(crate->Object())) continue;
            now[id] = alone.contains(id) ? alone[id] : Clock::Now();
            double patience = crate->IsSpecialCases() ? 400 : 60;  // the treasure crate is hidden between two offers
            ASSERT_LT(Clock::Now() - now[id], patience) << "each crate must get a slot or a carrier in time; one still waits at " << crate->Object()->Position().x << ", " << crate->Object()->Position().z;
        }
        alone = std::move(now);
    }
    int taken = 0, riding = 0;
    for (int id : made) taken += told[id] == 2;
    for (CasesCom* crate : Scenes::FindAll<CasesCom>(true)) riding += crate->GetProcessType() == ProcessType::Raw;
    EXPECT_GT(taken, 200);
    EXPECT_EQ(int(made.size()), taken + fallen + riding);
    EXPECT_EQ(player().GetMoney(), money);
    ExpectNoError();
}

TEST_F(HarbourRunTest, BeltsKeepTheirCratesAfterARestart) {
    BuildAll();
    for (int i = 0; i < 90; ++i) PlayASecond();
    // Without energy, the belts stop. After 30 seconds, everything that workers carried has come to rest.
    for (const auto& [wharf, energy] : BeltEnergeSystem::Inst().GetAllTimeCount()) BeltEnergeSystem::Inst().GetTimeCounter(wharf)->SetCurrentTime(0);
    Engine::Run(30);
    auto belts = [] {
        std::string all;
        for (auto* belt : Scenes::FindAll<MainConveyorBeltCom>()) {
            std::vector<std::pair<float, std::string>> crates;
            for (const auto& slot : belt->Slots())
                if (slot->HaveCase() && !slot->GetCases()->IsSpecialCases())  // the treasure crate isn't saved
                    crates.emplace_back(slot->Position(), slot->GetEmptyCaseInfo().ToString());
            std::sort(crates.begin(), crates.end());
            for (const auto& [place, crate] : crates) all += crate + " ";
            all += "/ ";
        }
        return all;
    };
    std::string before = belts();
    EXPECT_GT(before.size(), 40u) << before;
    game->Quit();
    Start();
    RunUntil([] { return InHarbour(); }, 10);
    EXPECT_EQ(belts(), before);
    for (auto* wharf : Scenes::FindAll<WharfCom>()) EXPECT_EQ(wharf->GetFishGenerator()->RemainingFish(), wharf->wharfModel()->GetFishAmount()) << "hoppers have a ship's load after a restart";
}

TEST_F(HarbourRunTest, TreasureCratePaysForAVideoOrLeaves) {
    struct Videos : IRewardedVideos {
        bool IsRewardADReady() override { return true; }
        void ShowRewardAD(const std::string&, Callback<void(bool)> result) override { result(true); }
    } videos;
    SetService<IRewardedVideos>(&videos);
    BuildAll();
    CasesCom* treasure = Scenes::Find("Production/TreasureCrate", true)->Get<CasesCom>();
    auto isHere = [&] { return treasure->Object()->ActiveInHierarchy(); };
    for (bool isTapped : {true, false}) {
        SCOPED_TRACE(isTapped);
        EvtDispatcher::Trigger(Events::OnShowAdRewardGameObject, {EVipType::Helicopter});
        EXPECT_FALSE(isHere());
        player().AddBuff(BuffInfo::GetNew(BuffType::Double, 6), false);
        EvtDispatcher::Trigger(Events::OnShowAdRewardGameObject, {EVipType::Chest});
        EXPECT_TRUE(isHere());
        for (int i = 0; i < 12; ++i) PlayASecond();  // the crate rides along the belt, and the boost ends
        BigInteger before = player().GetMoney(), reward = NumberUtils::MultiFloat(player().GetAllMachineIncomePerMin(), 2.3f) + 200;
        Engine::Run(2);  // until taps on the belt no longer count as recent
        if (isTapped) {
            std::string shown = Scenes::FindFirst<WorkerTopBubble>()->Object()->Find("Num")->Get<Text>()->GetText();
            EXPECT_NE(shown.find(">" + StringUtils::GetNumStr(reward) + "<"), std::string::npos) << shown;
            Vector3 lowerEdge = treasure->Object()->Position() + Vector3(0.9f, 0.05f, 0.9f);  // right above the belt, which takes taps, too
            Physics::Tap(WorldCamera::Active()->WorldToScreen(lowerEdge));
            EXPECT_EQ(player().GetMoney() - before, reward);
        } else {
            for (int i = 0; i < 120 && isHere(); ++i) PlayASecond();
        }
        EXPECT_FALSE(isHere());
    }
    ExpectNoError();
}

namespace {
struct CountedVideos : IRewardedVideos {
    int shown = 0;
    bool isReady = true;
    bool IsRewardADReady() override { return isReady; }
    void ShowRewardAD(const std::string&, Callback<void(bool)>) override { ++shown; }
};

// Taps the bubble above this object.
void TapAbove(const GameObject& place) {
    const Vector2 at = WorldCamera::Active()->WorldToScreen(place.Position()) + Vector2(0, 30);
    for (auto kind : {PointerInput::Kind::Down, PointerInput::Kind::Up}) {
        Input::Push({kind, 0, at});
        Engine::Run(0.05);
    }
}
}  // namespace

// The treasure crate rides on the belt, so taps for the belt can hit the crate by mistake.
TEST_F(HarbourRunTest, TapForTheBeltStartsNoVideo) {
    CountedVideos videos;
    SetService<IRewardedVideos>(&videos);
    const GameObject& treasure = *Scenes::Find("Production/TreasureCrate", true);
    EvtDispatcher::Trigger(Events::OnShowAdRewardGameObject, {EVipType::Chest});
    Engine::Run(2);
    TimeCounter& energy = *BeltEnergeSystem::Inst().GetTimeCounter(WharfIndex(0));
    energy.SetCurrentTime(0);
    for (int tap = 1; tap <= 3; ++tap) {  // the first tap starts the belt
        Physics::Tap(WorldCamera::Active()->WorldToScreen(treasure.Position() + Vector3(0, 0.7f, 0)));
        EXPECT_GT(energy.CurrentTime(), 4 * tap);
        EXPECT_EQ(videos.shown, 0);
        Engine::Run(0.7);
    }
    Engine::Run(1.5);
    Physics::Tap(WorldCamera::Active()->WorldToScreen(treasure.Position() + Vector3(0, 0.7f, 0)));
    EXPECT_EQ(videos.shown, 1);
}

// The treasure crate moves, so it can get under a finger that aims at something else.
TEST_F(HarbourRunTest, TapRightAfterAMissedOneStartsNoVideo) {
    CountedVideos videos;
    SetService<IRewardedVideos>(&videos);
    const GameObject& treasure = *Scenes::Find("Production/TreasureCrate", true);
    BeltEnergeSystem::Inst().GetTimeCounter(WharfIndex(0))->SetCurrentTime(60);
    EvtDispatcher::Trigger(Events::OnShowAdRewardGameObject, {EVipType::Chest});
    Engine::Run(10);  // the crate rides along the belt
    auto tap = [&](Vector2 beside) {
        const Vector2 place = WorldCamera::Active()->WorldToScreen(treasure.Position() + Vector3(0, 0.7f, 0)) + beside;
        for (auto kind : {PointerInput::Kind::Down, PointerInput::Kind::Up}) {
            Input::Push({kind, 0, place});
            Engine::Run(0.05);
        }
    };
    tap({5, -28});
    EXPECT_EQ(videos.shown, 0);
    for (auto [pause, shown] : {std::pair(0.8, 0), {0.8, 0}, {1.6, 1}}) {
        Engine::Run(pause);
        tap({0, 0});
        EXPECT_EQ(videos.shown, shown);
    }
}

// The button must take taps while the treasure crate's bubble is above it, even if the belt wasn't tapped just before.
TEST_F(HarbourRunTest, BeltButtonTakesTapsBelowAVideoBubble) {
    CountedVideos videos;
    SetService<IRewardedVideos>(&videos);
    GameObject* button = SplineInitCom::inst()->GetWharfComById(1)->GetButtonTransform();
    TimeCounter& energy = *BeltEnergeSystem::Inst().GetTimeCounter(WharfIndex(0));
    energy.SetCurrentTime(10);
    for (GameObject* below : {button, SplineInitCom::inst()->GetMachineComById(1)->Object()}) {
        WorkerTopBubbleInfo offer;
        offer.target = below;
        offer.ChangeScale = false;
        EvtDispatcher::Trigger(Events::OnAddWorkerTopBubble, {&offer});
        Engine::Run(1);
        TapAbove(*below);
        EXPECT_EQ(videos.shown, below == button ? 0 : 1);
        EXPECT_GT(energy.CurrentTime(), 11);
    }
}

TEST_F(HarbourRunTest, BeltButtonTakesTapsBelowADisabledVideoBubble) {
    CountedVideos videos;
    videos.isReady = false;
    SetService<IRewardedVideos>(&videos);
    WorkerTopBubbleInfo offer;
    offer.target = SplineInitCom::inst()->GetWharfComById(1)->GetButtonTransform();
    offer.ChangeScale = false;
    EvtDispatcher::Trigger(Events::OnAddWorkerTopBubble, {&offer});
    TimeCounter& energy = *BeltEnergeSystem::Inst().GetTimeCounter(WharfIndex(0));
    energy.SetCurrentTime(10);
    Engine::Run(1);
    TapAbove(*offer.target);
    EXPECT_GT(energy.CurrentTime(), 11);
}

TEST_F(HarbourRunTest, TreasureBubbleKeepsItsSizeAtAnyZoom) {
    EvtDispatcher::Trigger(Events::OnShowAdRewardGameObject, {EVipType::Chest});
    const auto* sign = Mgr::uiMgr()->GetUIRoot()->GetInChildren<WorkerTopBubble>();
    ASSERT_TRUE(sign);
    for (float size : {12.0f, 50.0f}) {
        WorldCamera::Active()->SetSize(size);
        Engine::Run(1);
        EXPECT_NEAR(sign->Object()->Rect()->Size().y * sign->Object()->LocalScale().y, 84, 1) << size;
    }
}

// Players must notice a speed that they have paid for. So this measures the income of the first machine in the running harbour, not the computed one.
TEST_F(HarbourRunTest, EightSpeedLevelsIncreaseTheIncome) {
    auto earned = [&](int levels, uint64_t seed) {
        game.reset();
        settings.seed = seed;
        settings.store = KeyValueStore::InMemory();  // a new player
        Start();
        RunUntil([] { return InHarbour(); }, 10);
        player().SetMoney(BigInteger(1000), false);
        MachineModel& machine = *player().GetMachineById(1);
        machine.OnClickBuild();
        machine.SetSpeedLv(machine.GetCurrentSpeedLv() + levels);
        for (int i = 0; i < 30; ++i) PlayASecond();
        BigInteger before = player().GetMoney();
        for (int i = 0; i < 15 * 60; ++i) PlayASecond();
        return (player().GetMoney() - before).ToFloat();
    };
    float slow = 0, fast = 0;  // sums of eight games, because a single one varies
    for (uint64_t seed = 1; seed <= 8; ++seed) {
        slow += earned(0, seed);
        fast += earned(8, seed);
    }
    EXPECT_GE(fast, slow * 1.15f) << slow << " coins without extra speed levels, " << fast << " with eight";
}
