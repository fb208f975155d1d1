// The market and the restaurant in the running game, together with the rest of a harbour.
#include "../../../tools/player/EnterWorld.h"
#include "../../../tools/player/GrownChapter.h"
#include "../../../tools/player/KeepBeltsRunning.h"
#include "../../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "core/components/GridLayoutGroup3DCom.h"
#include "data/records/TutorialInfo.h"
#include "engine/render/Model.h"
#include "engine/render/WorldCamera.h"
#include "engine/scene/Need.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widget.h"
#include "framework/AppStatic.h"
#include "models/PlayerRecordModel.h"
#include "models/interfaces/ITutorials.h"
#include "ui/dialogs/DetailsPanel.h"
#include "ui/dialogs/VIPPanel.h"
#include "ui/management/MarketCashPanel.h"
#include "ui/pieces/EVipType.h"
#include "world/logistics/CarryTrip.h"
#include "world/logistics/ManagerPeopleCom.h"
#include "world/logistics/ManagersCtrlCom.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/market/MarketMainCom.h"
#include "world/market/MarketRoomCom.h"
#include "world/market/ResidentCom.h"
#include "world/market/WaitingLineCom.h"
#include "world/market/restaurant/BenchCom.h"
#include "world/market/restaurant/ChairCom.h"
#include "world/market/restaurant/RestaurantCarriageCom.h"
#include "world/market/restaurant/RestaurantMainCom.h"
#include "world/market/restaurant/RestaurantPorterState.h"
#include "world/market/restaurant/RestaurantPreBoxCom.h"
#include "world/market/restaurant/RestaurantRawBeltCom.h"
#include "world/market/restaurant/RestaurantRawMachineCom.h"
#include "world/market/restaurant/WharfHandleMachineCom.h"
#include "world/presentation/ClickObjCom.h"
#include "world/presentation/DoorwayCom.h"
#include "world/visitors/DolphinCom.h"
#include "world/visitors/VipManCom.h"

class TownRunTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        settings.hasTutorials = false;
        Open();
    }
    void Open() {
        Start();
        RunUntil([] { return InHarbour(); }, 10);
    }
    // `chapter` counts from 1, the starter harbour.
    void Grow(int chapter, int level) {
        while (player().GetCurrentChapterUseIndex() < chapter - 1) player().ChangeChapter();
        GrowChapter(level, true);
        Log::Clear();
    }
    // As after hiring a manager in their panel: the harbour shows the manager when the panel closes.
    void ShowNew(ManagerModel& manager) {
        DetailsPanel::AddDetailPanel(manager);
        Engine::Run(1);
        EvtDispatcher::Trigger(Events::ShowUnlockManger, {manager.GetId()});
        Mgr::uiMgr()->Close<DetailsPanel>();
        RunUntil([] { return Scenes::Find("MainPanel")->Find("Mask")->ActiveSelf(); }, 3);
    }
    static PlayerModel& player() { return *DataStatic::player(); }
    static RestaurantModel& model() { return *player().GetRestaurantModel(); }
    static MarketModel& market() { return *player().GetMarketModel(); }
    // All raw crates in boxes, in the restaurant's warehouse, and on their way from there to a bench.
    static int Crates() {
        int all = 0;
        for (auto* box : Scenes::FindAll<RestaurantPreInBoxCom>()) all += box->count();
        for (auto* box : Scenes::FindAll<RestaurantPreBoxCom>()) all += box->count();
        for (int kind = 0; kind < SeafoodCount; ++kind) all += model().GetStock(SeafoodType(kind));
        for (auto* worker : Scenes::FindAll<WorkerBaseCom>())
            if (auto* trip = dynamic_cast<RestaurantPorterState*>(worker->GetCurrentState())) all += trip->IsBringing();
        return all;
    }
    // All raw crates that are saved: those in the restaurant's warehouse, and those in boxes that have come down the slide.
    static int SavedCrates() {
        int all = 0;
        for (int kind = 0; kind < SeafoodCount; ++kind) all += model().GetStock(SeafoodType(kind));
        for (const auto* pile : {&model().GetFactoryOutCases(), &model().GetRestaurantOutCases()})
            for (const RestaurantCasesInfo& box : *pile) all += box.count;
        return all;
    }
    // When the heap of boxes, a rack or the restaurant's stock is full, further fish is lost.
    static bool IsSomethingFull() {
        auto* way = Scenes::FindAll<RestaurantRawBeltCom>().at(0);
        bool isFull = way->Heap().IsFull();
        for (auto* station : Scenes::FindAll<WharfHandleMachineCom>()) isFull |= station->WaitingBoxes() > 1;
        // Compare with 45, not with the limit of 50, because a porter may have taken some fish since the stock was full.
        for (int kind = 0; kind < SeafoodCount; ++kind) isFull |= model().GetStock(SeafoodType(kind)) >= 45;
        return isFull;
    }
    Tracked ear;
};

// Finds people who stand still for 30 seconds where they shouldn't. Residents may wait only in a queue or at a seat, porters only between
// their trips.
struct Bystanders {
    void Look() {
        std::vector<Vector3> places;
        for (auto* seat : Scenes::FindAll<ChairCom>()) places.push_back(seat->Object()->Position());
        for (auto* line : Scenes::FindAll<WaitingLineCom>()) {
            Vector3 place;
            for (int i = 1; i <= line->Capacity(); ++i)
                if (line->Object()->Get<GridLayoutGroup3DCom>()->TryGetPosition(i, place)) places.push_back(place);
        }
        auto before = std::exchange(stands, {});  // people who have gone home since the last call are forgotten
        for (auto* worker : Scenes::FindAll<WorkerBaseCom>()) {
            Vector3 at = worker->Object()->Position();
            auto known = before.find(worker->InstanceId());
            auto& [where, since] = stands[worker->InstanceId()] = known == before.end() ? std::pair(at, Clock::Now()) : known->second;
            BaseState* errand = worker->GetCurrentState();
            bool isBusy = dynamic_cast<CarryTrip*>(errand) || dynamic_cast<RestaurantPorterState*>(errand);
            bool mayStand = worker->IsStopped() && !isBusy;
            if (dynamic_cast<ResidentCom*>(worker)) mayStand = std::any_of(places.begin(), places.end(), [at](Vector3 place) { return glm::distance(Vector2(at.x, at.z), Vector2(place.x, place.z)) < 1; });
            if (mayStand || glm::distance(where, at) > 0.05f) {
                where = at;
                since = Clock::Now();
            }
            ASSERT_LT(Clock::Now() - since, 30) << worker->Object()->Path() << " stands at " << at.x << ", " << at.z;
        }
    }
    std::map<int, std::pair<Vector3, double>> stands;  // position of each person, and since when they have been there
};

// Sums up amounts as the player sees them, for example "496.8K". They are cut off after one decimal, so the sum has a range.
struct Earnings {
    void See(const std::string& text) {
        size_t end = text.find_first_not_of("0123456789."), point = text.find('.');
        BigInteger tenth = 0;
        if (end != std::string::npos) {
            tenth = 100;
            for (int i = 0; StringUtils::GetSuffix(i) != text.substr(end); ++i) tenth *= 1000;
        }
        BigInteger whole = NumberUtils::ParseBigInteger(text.substr(0, std::min(point, end)));
        BigInteger shown = tenth == 0 ? whole : tenth * (whole * 10 + (point == std::string::npos ? 0 : text[point + 1] - '0'));
        least += shown;
        most += shown + tenth;
    }
    BigInteger least = 0, most = 0;
};

// An hour in the second chapter, with a restart after each half.
TEST_F(TownRunTest, NothingIsLostOrStuckInAnHour) {
    Grow(2, 1);
    constexpr int InHands = 12;  // highest number of crates in one sale
    BigInteger price = player().GetCasesPerIncomeByRoomId(0), claimed = 0;
    ASSERT_GT(price, 0);
    int fallen = 0, brought = 0, lost = 0;
    Earnings money, points;
    auto listen = [&] {
        AppStatic().InterstitialAdOpen = false;  // interstitials also pay coins
        auto on = [this](Events event, auto hear) { EvtDispatcher::AddListener(event, {&ear, hear}); };
        on(Events::OnSeafoodRecycle, [&](const EventArgs&) { ++fallen; });
        on(Events::OnBenchFishArrive, [&](const EventArgs&) { ++brought; });
        on(Events::AddMultiCoinEffect, [&](const EventArgs& args) { (args.GetOr<std::string>(3, "") == "_purple" ? points : money).See(args.Get<std::string>(1)); });
    };
    auto claim = [&] {
        if (market().GetMoneySelected() < 8) return;
        MarketCashPanel::OpenPannel(market().GetMoneySelected(), player().GetMarketCashCapacityByManager(), market().GetRewardMoney());
        Engine::Run(1);
        BigInteger before = player().GetMoney();
        Pointers::Click(*Need<GameObject>(Mgr::uiMgr()->Get<MarketCashPanel>()->m_go(), "Bg/Bg2/ClaimBtn"));
        claimed += player().GetMoney() - before;
        Engine::Run(1);
    };
    auto inMarket = [] {
        int all = 0;
        for (int kind = 0; kind < SeafoodCount; ++kind) all += market().GetInsideCasesHeap().at(size_t(kind)) + market().GetoutsideCasesHeap().at(size_t(kind));
        return all;
    };
    auto sold = [&] { return ((claimed + market().GetRewardMoney()) / price).ToInt(); };

    for (int half = 0; half < 2; ++half) {
        listen();
        int delivered = DataStatic::playerRecord()->Info().selledFoodNum, there = inMarket() + sold();
        BigInteger coins = player().GetMoney(), tools = player().GetConstructionPoints(), taken = claimed;
        money = points = {};
        fallen = brought = lost = 0;
        int boxed = Crates();
        bool wasFull = false;
        Bystanders bystanders;
        for (int second = 0; second < 30 * 60; ++second) {
            PlayASecond();
            claim();
            ASSERT_NO_FATAL_FAILURE(bystanders.Look());
            auto* carriage = Scenes::FindAll<RestaurantCarriageCom>().at(0);
            Vector3 horse = carriage->Object()->ToLocal(Need<GameObject>(carriage->Object(), "Horse")->Position());
            ASSERT_TRUE(horse.x > -8 || horse.x < -46 || horse.z > 19.5f) << "the horse left its road at " << horse.x << ", " << horse.z;
            int missing = boxed + fallen - brought - Crates();
            bool isFull = IsSomethingFull();
            ASSERT_GE(missing, lost) << "there are too many raw crates after " << second << " s";
            if (!isFull && !wasFull) {
                ASSERT_EQ(missing, lost) << "raw crates are missing after " << second << " s";
            }
            lost = missing;
            wasFull = isFull;
            int away = DataStatic::playerRecord()->Info().selledFoodNum - delivered - (inMarket() + sold() - there);
            ASSERT_GE(away, 0) << "there are too many finished crates after " << second << " s";
            ASSERT_LE(away, InHands) << "finished crates are missing after " << second << " s";
        }
        BigInteger earned = player().GetMoney() - coins - (claimed - taken), paid = player().GetConstructionPoints() - tools;
        EXPECT_GT(claimed, taken);
        EXPECT_GT(brought, 0);
        EXPECT_GE(earned, money.least);
        EXPECT_LE(earned, money.most);
        EXPECT_GE(paid, points.least);
        EXPECT_LE(paid, points.most);
        for (const std::string& line : Log::Find("error: ")) ADD_FAILURE() << line;

        // After a restart, all saved goods and money must be there again.
        auto inside = market().GetInsideCasesHeap(), outside = market().GetoutsideCasesHeap();
        int saved = SavedCrates(), bundles = market().GetMoneySelected();
        coins = player().GetMoney();
        tools = player().GetConstructionPoints();
        BigInteger till = market().GetRewardMoney();
        game->Quit();
        Open();
        EXPECT_EQ(market().GetInsideCasesHeap(), inside);
        EXPECT_EQ(market().GetoutsideCasesHeap(), outside);
        EXPECT_EQ(Crates(), saved);
        EXPECT_EQ(market().GetMoneySelected(), bundles);
        EXPECT_EQ(market().GetRewardMoney(), till);
        EXPECT_EQ(Scenes::FindAll<MarketMainCom>().at(0)->GetCurrentMoney(), bundles);
        EXPECT_EQ(player().GetMoney(), coins);
        EXPECT_EQ(player().GetConstructionPoints(), tools);
    }
}

// Residents must come out of their doors, walk around closed rooms, hop onto their seats, and disappear behind their doors.
TEST_F(TownRunTest, ResidentsNeitherJumpNorPassThroughRooms) {
    Grow(3, 60);
    const GameObject& town = *Scenes::Find("Production/Town");
    struct Room {
        const char* name;
        Vector2 from, to;  // opposite corners: x and z, local to the town
    } rooms[] = {{"storeroom", {-13, -6}, {-10.2f, 4.5f}}, {"kitchen", {-61.5f, -6}, {-55.7f, 14}}};
    std::vector<Vector3> doors;
    for (auto* house : Scenes::FindAll<MarketRoomCom>()) doors.push_back(Need<GameObject>(house->Object(), "Doors")->Position());
    auto isIndoors = [&](Vector3 at) { return std::ranges::any_of(doors, [at](Vector3 door) { return glm::distance(door, at) < 0.3f; }); };
    auto look = [] {
        std::map<ResidentCom*, Vector3> out;
        for (auto* guest : Scenes::FindAll<ResidentCom>()) out[guest] = guest->Object()->Position();
        return out;
    };
    int trips = 0;
    for (auto before = look(); Clock::Now() < 150 && !HasFailure();) {
        Engine::Step(1.0 / 30);
        auto now = look();
        for (auto [guest, at] : now) {
            Vector3 local = town.ToLocal(at);
            auto known = before.find(guest);
            EXPECT_TRUE(known == before.end() ? isIndoors(at) : glm::distance(known->second, at) < 0.25f) << "a resident jumps to " << local.x << ", " << local.z;
            for (const Room& room : rooms) EXPECT_FALSE(local.x > room.from.x && local.z > room.from.y && local.x < room.to.x && local.z < room.to.y) << "in the " << room.name;
        }
        for (auto [guest, at] : before) {
            if (now.contains(guest)) continue;
            ++trips;
            EXPECT_TRUE(isIndoors(at)) << "a resident disappears outdoors at " << town.ToLocal(at).x << ", " << town.ToLocal(at).z;
        }
        before = std::move(now);
    }
    EXPECT_GT(trips, 50);
}

TEST_F(TownRunTest, DoorIsOpenOnlyWhileSomebodyPasses) {
    Grow(3, 1);
    auto doors = Scenes::FindAll<DoorwayCom>();
    int passed = 0, shut = 0;
    std::map<DoorwayCom*, double> used;
    for (double end = Clock::Now() + 60; Clock::Now() < end; Engine::Step(1.0 / 30)) {
        auto people = Scenes::FindAll<ResidentCom>();
        for (DoorwayCom* door : doors) {
            GameObject& look = *door->Object();
            auto isAt = [&look](const ResidentCom* who, float near) {
                Vector3 way = who->Object()->Position() - look.Position();
                return std::abs(way.z) < near && std::abs(way.x) < near + 1;
            };
            bool isOpen = look.LocalScale().x > 0.9f && look.Get<Model>()->IsVisible();
            if (std::ranges::any_of(people, [&](ResidentCom* who) { return isAt(who, 0.1f); })) {
                ++passed;
                EXPECT_TRUE(isOpen);
            } else if (std::ranges::any_of(people, [&](ResidentCom* who) { return isAt(who, 3); })) {
                used[door] = Clock::Now();
            } else if (Clock::Now() > used[door] + 1) {
                ++shut;
                EXPECT_FALSE(isOpen);
            }
        }
        if (HasFailure()) return;
    }
    EXPECT_GT(passed, 20);
    EXPECT_GT(shut, 20);
}

TEST_F(TownRunTest, NoFallenCrateIsLostWhileThereIsSpace) {
    Grow(3, 1);
    int fallen = 0, brought = 0;
    EvtDispatcher::AddListener(Events::OnSeafoodRecycle, {&ear, [&](const EventArgs&) { ++fallen; }});
    EvtDispatcher::AddListener(Events::OnBenchFishArrive, {&ear, [&](const EventArgs&) { ++brought; }});
    bool mayLose = false;
    for (int second = 0; second < 900 && (!mayLose || brought <= 5); ++second) {
        PlayASecond();
        ASSERT_LE(Crates() + brought, fallen) << "after " << second << " s";
        auto& hoists = Scenes::FindAll<RestaurantRawBeltCom>().at(0)->machines();
        for (size_t i = 0; i < hoists.size(); ++i)
            for (size_t j = 0; j < i; ++j) ASSERT_GT(glm::distance(hoists[i]->Object()->Position(), hoists[j]->Object()->Position()), 1.5f) << "two trolleys in one place after " << second << " s";
        if (!mayLose) {
            ASSERT_EQ(Crates() + brought, fallen) << "after " << second << " s";
        }
        mayLose |= IsSomethingFull();
    }
    EXPECT_GT(fallen, 20);
    EXPECT_GT(brought, 5);
}

TEST_F(TownRunTest, CameraShowsNewManagers) {
    Grow(2, 1);
    DataStatic::playerRecord()->SetIsScore(true);  // otherwise the game may ask for a rating
    auto* managers = Scenes::FindFirst<ManagersCtrlCom>();
    struct {
        eManagerType type;
        int index;
        GameObject* post;
    } cases[] = {
        {eManagerType::RestaurantChef, 2, Scenes::FindAll<BenchCom>().at(2)->Cook()->Object()},
        {eManagerType::RestaurantCarry, 0, managers->restaurantCarryManager().at(0)->Object()},
        {eManagerType::Selling, 1, managers->higherManager().at(1)->Object()},
        {eManagerType::MarketCarry, 0, Scenes::FindFirst<MarketMainCom>()->GetManagerPeopleCom(eManagerType::MarketCarry, 1)->Object()},
    };
    for (auto c : cases) {
        SCOPED_TRACE(EnumName(c.type));
        ShowNew(*player().GetManagerAt(c.type, c.index));
        Engine::Run(0.9);
        Vector2 at = WorldCamera::Active()->WorldToViewport(c.post->Position());
        EXPECT_NEAR(at.x, 0.5f, 0.1f);
        EXPECT_NEAR(at.y, 0.5f, 0.1f);
        Engine::Run(2);
    }
}

// The captain is at sea with the ship. The camera must show the captain and then return, instead of staying there.
TEST_F(TownRunTest, CameraReturnsFromANewCaptain) {
    Grow(2, 1);
    DataStatic::playerRecord()->SetIsScore(true);
    auto* camera = WorldCamera::Active()->Object();
    Vector3 home = camera->Position();
    ShowNew(*player().GetManagerAt(eManagerType::Ship, 0));
    Engine::Run(0.9);
    EXPECT_GT(glm::distance(camera->Position(), home), 5);
    Engine::Run(3);
    EXPECT_LT(glm::distance(camera->Position(), home), 1);
}

// The panel was opened with nine bundles. A bundle of a sale that ends while the panel is open must stay on the heap.
TEST_F(TownRunTest, ClaimLeavesMoneyOfLaterSales) {
    Grow(2, 1);
    auto& hall = *Scenes::FindFirst<MarketMainCom>();
    market().GetInsideCasesHeap()[0] = 10;
    market().SetMoneySelected(9);
    market().SetReawrdMoney(900);
    hall.GetMoneyClickObjCom()->OnClick();
    RunUntil([] { return market().GetMoneySelected() == 10; }, 200);
    BigInteger sale = market().GetRewardMoney() - 900, money = player().GetMoney();
    EXPECT_GT(sale, 0);
    Pointers::Click(*Need<GameObject>(Mgr::uiMgr()->Get<MarketCashPanel>()->m_go(), "Bg/Bg2/ClaimBtn"));
    EXPECT_EQ(market().GetMoneySelected(), 1);
    EXPECT_EQ(market().GetRewardMoney(), sale);
    EXPECT_GE(player().GetMoney(), money + 900);
    RunUntil([&] { return hall.GetCurrentMoney() > 0; }, 30);
    EXPECT_EQ(hall.GetCurrentMoney(), market().GetMoneySelected());
}

// The VIP goes ashore only after the boat has moored, and must be on board before it leaves. If the boat is sent away while it arrives,
// nobody may go ashore.
TEST_F(TownRunTest, VipGoesAshoreOnlyFromAMooredBoat) {
    Grow(2, 1);
    auto* boat = Scenes::FindAll<DolphinCom>(true).at(0);
    auto isHere = [boat] { return boat->Object()->ActiveSelf(); };
    RunUntil(isHere, 60);
    Engine::Run(20);
    ASSERT_TRUE(boat->GetVipMan());
    boat->GetVipMan()->OnClick();
    EXPECT_TRUE(IsOpen("VIPPanel"));
    EvtDispatcher::Trigger(Events::OnADFinish, {EVipType::VipShip, false});
    RunUntil([boat] { return !boat->GetVipMan(); }, 20);
    EXPECT_TRUE(isHere());
    RunUntil([&] { return !isHere(); }, 11);

    EvtDispatcher::Trigger(Events::OnShowAdRewardGameObject, {EVipType::VipShip});
    Engine::Run(5);
    EvtDispatcher::Trigger(Events::OnADFinish, {EVipType::VipShip, false});
    for (int second = 0; second < 11; ++second) {
        Engine::Run(1);
        EXPECT_FALSE(boat->GetVipMan());
    }
    EXPECT_FALSE(isHere());
}

// The player watched a video for the amount in the panel. It must be paid, even if the game ends before the helicopter has taken the crates.
TEST_F(TownRunTest, HelicopterPaysBeforeTheGameEnds) {
    Grow(2, 1);
    EvtDispatcher::Trigger(Events::OnWareHouseCaseAdd, {SeafoodType::Salmon, BigInteger(1), 40});
    BigInteger shown = player().GetAllMachineIncomePerMin() * 20;
    VIPPanel::OpenVipPannel(EVipType::Helicopter, shown);
    Mgr::uiMgr()->Get<VIPPanel>()->OnClickClaimBtn();
    Engine::Run(2);
    BigInteger money = player().GetMoney();
    game->Quit();
    Open();
    EXPECT_GE(player().GetMoney(), money + shown);
}

// The tutorial needs a guest who eats and tips. So the first guest must come again each time the player enters the harbour.
TEST_F(TownRunTest, TutorialGuestComesEachTimeTheHarbourIsEntered) {
    Grow(3, 20);
    Service<ITutorials>().Set(&TutorialInfo::hasFinishResantTutorial, false);
    for (int entry : {1, 2}) {
        ASSERT_TRUE(EnterWorld(GameType::Normal));
        game->OpenPanel("SettingsPanel");  // the tutorial waits while a panel is open
        auto guests = [] { return Scenes::FindFirst<RestaurantMainCom>()->Customer(); };
        RunUntil([&] { return guests() > 0; }, 60);
        Engine::Run(20);
        EXPECT_EQ(guests(), 1) << entry;
    }
}
