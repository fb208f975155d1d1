// The Christmas factory through the player's eyes: which machines stand open, which lack fish, who works where.
#include "TestPlayer.h"
#include "core/EvtDispatcher.h"
#include "data/records/PlayerInfo.h"
#include "missions/collection/ChristmasCollectionModel.h"
#include "models/neighbours/IChristmas.h"
#include "models/neighbours/IWorlds.h"

namespace {
struct Machine : ISpecialMachine {
    int id, kind, stage, needs, level = 1;
    bool isOpen = false;
    Machine(int id, int kind, int stage, int needs) : id(id), kind(kind), stage(stage), needs(needs) {}
    int GetId() override { return id; }
    int GetMachineId() override { return 3 * kind + stage; }
    int GetPositionId() override { return stage - 1; }
    SpecialSeafoodType GetSeaFoodType() override { return SpecialSeafoodType(kind); }
    int GetProcessType() override { return stage; }
    bool IsUnlocked() override { return isOpen; }
    int UnlockNeedMachine() override { return stage == 1 ? -1 : GetMachineId() - 1; }
    BigInteger GetUnlockCost() override { return 100 * stage; }
    int GetCurrentIncomeLv() override { return level; }
    int GetNeedFishCount() override { return needs; }
    BigInteger GetCurrentIncomePerMin() override { return 10 * id; }
    bool IsIncomeLvMax() override { return false; }
    bool IsSpeedLvMax() override { return true; }
    BigInteger GetCurrentIncomeLvUpCost() override { return 50; }
    BigInteger GetCurrentSpeedLvUpCost() override { return 1; }
};
struct Wharf : ISpecialWharf {
    int id, fish = 12;
    explicit Wharf(int id) : id(id) {}
    int GetWharfId() override { return id; }
    bool IsUnlock() override { return id == 2; }
    SpecialSeafoodType GetGenerateSeafoodType() override { return SpecialSeafoodType(id - 1); }
    int GetFishAmount() override { return fish; }
};
struct Room : ISpecialRoom {
    std::vector<ISpecialMachine*> machines;
    std::vector<ISpecialWharf*> wharfs;
    int GetRoomId() override { return 1; }
    std::vector<ISpecialMachine*> Machines() override { return machines; }
    std::vector<ISpecialWharf*> Wharfs() override { return wharfs; }
};

class ChristmasLineTest : public PlayerTest {
protected:
    ChristmasLineTest() {
        auto tables = Tables();
        for (ManagerData& row : tables->m_ManagerData)
            if (row.ManagerId == 1702) row.PositionId = 20103;  // the third squid machine
        tables->m_ChristmasFishData = {{1, "Mussel", 5, 10, 15}, {2, "Squid", 6, 11, 16}};
        Start(tables);
        room.machines = {&mussel, &squid1, &squid2, &squid3};
        room.wharfs = {&wharf1, nullptr, &wharf2};
        world.room = &room;
        Answer<IChristmas>(&world);
    }
    Machine mussel{3, 0, 1, 5}, squid1{5, 1, 1, 6}, squid2{7, 1, 2, 8}, squid3{8, 1, 3, 9};
    Wharf wharf1{1}, wharf2{2};
    Room room;
    struct : IChristmas {
        ISpecialRoom* room;
        std::vector<ISpecialRoom*> RoomModels() override { return {room}; }
    } world;
};
}  // namespace

TEST_F(ChristmasLineTest, ProductsFollowTheOpenMachines) {
    EXPECT_EQ(player().GetAllUnlockChristmasSeafood(), std::vector<int>{0});
    EXPECT_EQ(player().GetSpecialMachineMaxLevel(0), 1) << "before the first machine";
    squid2.isOpen = true;
    EXPECT_EQ(player().GetAllUnlockChristmasSeafood(), std::vector<int>{4});
    EXPECT_EQ(player().GetSpecialMachineMaxLevel(0), 0);
    EXPECT_EQ(player().GetSpecialMachineMaxLevel(1), 1);
    EXPECT_TRUE(player().IsUnlockChristmasMachine(1, 2));
    EXPECT_TRUE(player().CanOpenChristmasMachineProductPanel(1, 2));
    squid2.level = 2;
    EXPECT_FALSE(player().CanOpenChristmasMachineProductPanel(1, 2));
}

TEST_F(ChristmasLineTest, ARecipePaysOnceWhenItsMachineStands) {
    ASSERT_EQ(ChristmasCollectionModel::Pages().size(), 2u);
    ChristmasCollectionModel second(SpecialSeafoodType::Squid, 2), third(SpecialSeafoodType::Squid, 3);
    squid2.isOpen = true;
    int gems = player().GetGem();
    EXPECT_TRUE(second.Collect());
    EXPECT_FALSE(second.Collect());
    EXPECT_FALSE(third.Collect());
    EXPECT_EQ(player().GetGem() - gems, 11);
    EXPECT_EQ(player().Info().christmasInfo.specialCollectInfos[1].Collect, (std::vector<Flag>{false, true, false}));
    EXPECT_EQ(third.Picture(), "ChristmasSeafoodIcon/seafood_box_1_3_dis");
}

TEST_F(ChristmasLineTest, MachinesLackFishAndInviteUpgrades) {
    squid1.isOpen = squid2.isOpen = mussel.isOpen = true;  // the mussels' wharf is closed
    EXPECT_EQ(player().GetNeedDialogChristmasMachineId(), std::vector<int>{7});
    wharf2.fish = 14;
    EXPECT_EQ(player().GetNeedDialogChristmasMachineId(), std::vector<int>{});
    player().SetChristmasMoney(50, false);
    EXPECT_EQ(player().GetCurrentChristmasArrowMachine(), nullptr);
    player().SetChristmasMoney(51, false);
    EXPECT_EQ(player().GetCurrentChristmasArrowMachine(), &squid2);
    EXPECT_EQ(player().GetAllChristmasIncomePer(10), BigInteger(1500));
    EXPECT_EQ(player().GetAllChristmasIncomePer(100), BigInteger(100 * (30 + 50 + 70)));
}

TEST_F(ChristmasLineTest, ManagersFindTheirPosts) {
    ManagerModel* forMachine = player().GetManagerById(1702);
    EXPECT_EQ(player().GetChristmasManagerByMachineType(2, 1), forMachine);
    EXPECT_EQ(player().GetChristmasMachineByManager(forMachine), &squid3);
    EXPECT_EQ(player().GetChristmasManagerByMachineType(0, 0), nullptr);
    EXPECT_EQ(player().GetChristmasManagersByShipId(1)->GetId(), 1802);
    EXPECT_EQ(player().GetChristmasWharfByManager(player().GetManagerById(1802)), &wharf2);
    EXPECT_EQ(player().GetChristmasWharfByManager(forMachine), nullptr);
    // Cards come only for open machines and wharves.
    auto isDrawn = [&](int id) {
        std::vector<ManagerModel*> pool;
        player().DrawnChristmasCardsByRarity(eManagerRarity::rare, pool);
        return std::any_of(pool.begin(), pool.end(), [&](ManagerModel* manager) { return manager->GetId() == id; });
    };
    EXPECT_FALSE(isDrawn(1702));
    squid3.isOpen = true;
    EXPECT_TRUE(isDrawn(1702));
    EXPECT_TRUE(isDrawn(1802));
    EXPECT_FALSE(isDrawn(1801));
}

TEST_F(ChristmasLineTest, ABubbleShowsTheNextMachine) {
    struct : IWorlds {
        GameObject* thing = GameObject::Create("Thing");
        GameObject* MachineObject(GameType, int) override { return thing; }
    } worlds;
    Answer<IWorlds>(&worlds);
    AppStatic().GameType = GameType::Christmas;
    struct : Tracked {
        std::vector<int> ids;
    } shown;
    auto show = [&](const EventArgs& args) { shown.ids.push_back(args.Get<BubbleInfo*>(0)->SId); };
    EvtDispatcher::AddListener(Events::OnAddUnlockTipBubble, {&shown, show}, false);
    player().SetChristmasMoney(99, false);
    EXPECT_EQ(shown.ids, std::vector<int>{});
    player().SetChristmasMoney(500, false);  // coins bring the look themselves
    EXPECT_EQ(shown.ids, std::vector<int>{4});
    squid1.isOpen = true;
    player().SetChristmasMoney(500, false);
    EXPECT_EQ(shown.ids, (std::vector<int>{4, 5}));
}
