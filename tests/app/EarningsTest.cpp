// The amounts that panels show and pay, and the income of each world while the player is away.
#include <fmt/ranges.h>

#include "../../tools/player/EnterWorld.h"
#include "../../tools/player/GrownAquarium.h"
#include "../../tools/player/GrownPark.h"
#include "GameTest.h"
#include "core/StringUtils.h"
#include "data/records/EventInfo.h"
#include "data/records/OrderInfo.h"
#include "data/records/PlayerInfo.h"
#include "engine/data/EnumNames.h"
#include "events/christmas/ChristmasBingoPanel.h"
#include "events/christmas/ChristmasOrderManager.h"
#include "events/park/LegoLandSystem.h"
#include "events/sailing/SailingAdventurePanel.h"
#include "events/sailing/SailingAdventureSystem.h"
#include "events/shared/AquariumTaskPanel.h"
#include "events/shared/BattlePassPanel.h"
#include "events/town/TownModel.h"
#include "missions/LoginActivityPanel.h"
#include "missions/MissionManager.h"
#include "missions/OrderManager.h"
#include "missions/OrderPanel.h"
#include "missions/TaskPanel.h"
#include "missions/collection/RecipePanel.h"
#include "models/OfflineTimeCounter.h"
#include "shop/ShopModel.h"
#include "shop/piggy/DiamondCollectionModel.h"
#include "ui/pieces/Wallet.h"

// Makes each world earn something while the player is away.
static void Grow() {
    for (MachineModel* machine : {Player().GetMachineById(1), Player().GetChristmasMachineModelById(1)}) {
        machine->SetUnlocked(true);
        machine->SetIncomeLv(100);
    }
    TownModel::Current().GetTownBuildingModel(1)->SetLevel(1);
    GrowAquarium(20);
    GrowPark(20);
}

// ---------------------------------------------------------------- panels
struct ClaimTest : HarbourTest {
    static inline const std::string Much = "1" + std::string(40, '0');
    // Everything that the panels can pay. An open chest counts as one.
    static std::vector<BigInteger> Purse() {
        using enum ePropId;
        std::vector<BigInteger> all{int(IsOpen("ChestOpenPanel")), Player().GetChristmasVoucher(), SailingEvent().GetEventPoints()};
        for (ePropId kind : {Money, Star, Gem, Coupon, ConstructionPoints, TownMoney, AquariumMoney, AquariumCrystal, AquariumDice, ChristmasMoney, LegoLandMoney,
                             LegoLandBattery, LegoLandBlocks, LegoLandDice, NetFishPearl, NetFishTicket})
            all.push_back(Wallet::Of(kind).Amount());
        return all;
    }
    static void OpenMissions() {
        for (MissionModel* mission : MissionManager::Inst().GetTopTreeMissions()) mission->UpdateCurrentValue(mission->MaxValue().ToInt());
        Mgr::uiMgr()->Add<TaskPanel>();
    }
    // Opens a finished order for a chest, or one whose coins were doubled by a video.
    static void OpenOrder(OrderManagerBase& desk, bool isChest) {
        desk.SetOrderState(EOrderState::GenerateOrder);
        desk.SetCurrentOrder(0);
        desk.GetCurrentInfo()->isChest = isChest;
        desk.GetCurrentInfo()->rewardPlus = isChest ? 0 : 2;
        desk.SetOrderState(EOrderState::Complete);
        OrderPanel::OpenPanel(desk);
    }
    static void OpenPass() {
        PlayerInfo& info = Player().Info();
        info.legoLandInfo->totalCumulativeMoney = info.aquariumInfo->totalCumulativeMoney = Much;
        ShopModel::Inst()->GrantPurchase(BattlePass::Of(AppStatic().GameType)->look.premium);
        BattlePassPanel::OpenUI(1, false);
    }
    static void OpenVillageMissions() {
        for (auto& mission : Player().Info().christmasInfo->missionInfos) mission.currentProgress = Much;
        ChristmasBingoPanel::OpenBingoPanel();
        Pointers::Click(*Widget("ChristmasBingoPanel/Tabs/Tasks"));
    }
    static void OpenSailingMissions() {
        SailingAdventureSystem::ShowSample();
        Mgr::uiMgr()->Add<SailingAdventurePanel>();
    }
};

TEST_F(ClaimTest, PaysTheShownAmount) {
    struct Case {
        GameType world;
        std::function<void()> open;
        std::string row, amount, button;  // amount, button: paths from the row
    };
    const std::string order = "OrderPanel/Root/OrdersView/Cards/Normal/";
    std::vector<Case> cases{
        {GameType::Normal, &OpenMissions, "TaskPanel/Root/ScrollView/Content/Row1/Layout/", "Center/Reward/Money", "ClaimBtn"},
        {GameType::Normal, [] { OpenOrder(OrderManager::Ins(), false); }, order, "Value/Coins", "AcceptBtn"},
        {GameType::Normal, [] { OpenOrder(OrderManager::Ins(), true); }, order, "Value/Coins", "AcceptBtn"},
        {GameType::Normal, [] { LoginActivityPanel::OpenUI(false); }, "LoginActivityPanel/Center/", "Reward/Line/RewardNum", "ClaimBtn"},
        {GameType::Normal, [] { Mgr::uiMgr()->Add<RecipePanel>(); }, "RecipePanel/Root/ScrollView/Content/Row1/IconItem/Item/", "CollectBtn/BtnTitle", "CollectBtn"},
        {GameType::Normal, &OpenSailingMissions, "SailingAdventurePanel/Mission/Sheet/MissionMain/Content/Row1/", "Reward/RewardText", "Claim"},
        {GameType::Aquarium, [] { AquariumTaskPanel::OpenUI(*AquariumSystem::GetTopMissionModels().at(0)); }, "AquariumTaskPanel/Bg/", "Reward/NumTxt", "ClaimBtn"},
        {GameType::LegoLand, [] { AquariumTaskPanel::OpenUI(*LegoLandSystem::GetTopMissionModels().at(0)); }, "AquariumTaskPanel/Bg/", "Reward/NumTxt", "ClaimBtn"},
        {GameType::Christmas, &OpenVillageMissions, "ChristmasBingoPanel/Mission/Content/Row1/Root/", "Reward/Num", "Claim"},
        {GameType::Christmas, [] { OpenOrder(ChristmasOrderManager::Ins(), false); }, order, "Value/Coins", "AcceptBtn"},
    };
    for (GameType world : EnumValues<GameType>())
        if (BattlePass* pass = BattlePass::Of(world))
            for (const char* side : {"Normal", "High"})  // the first level is the last row
                cases.push_back({world, &OpenPass, fmt::format("BattlePassPanel/ScrollView/Content/Row{}/{}", pass->GetAllPass().size(), side), "/Line/TitleTxt", ""});
    Grow();
    for (const Case& c : cases) {
        SCOPED_TRACE(fmt::format("{} in {}", c.row + c.button, EnumName(c.world)));
        AppStatic().GameType = c.world;
        c.open();
        Engine::Run(1);
        std::string shown = Shown(c.row + c.amount);
        shown.erase(0, shown.find_first_of("0123456789"));  // removes "+", "×" and words
        GameObject* button = Widget(c.row + c.button);
        ASSERT_TRUE(button && button->ActiveInHierarchy());
        const std::vector<BigInteger> before = Purse();
        Pointers::Click(*button);
        std::set<std::string> paid;
        for (size_t i = 0; const BigInteger& now : Purse())
            if (BigInteger gain = now - before[i++]; gain > 0) paid.insert(StringUtils::GetNumStr(gain));
        EXPECT_TRUE(paid.contains(shown)) << "shown: " << shown << ", paid: " << fmt::format("{}", fmt::join(paid, ", "));
        Mgr::uiMgr()->CloseUntilMainPanel();
        Engine::Run(1);
    }
}

// ---------------------------------------------------------------- absences
struct AbsenceTest : HarbourTest, testing::WithParamInterface<GameType> {
    // Closes the game and returns to the world after some seconds. Takes the harbour's income first.
    void ComeBack(int seconds) {
        settings.unixTime = Clock::UtcNow().ToUnix() + seconds;
        game->Quit();
        Start();
        RunUntil(InHarbour, 30);
        Engine::Run(5);
        if (GetParam() == GameType::Normal) return;
        if (IsOpen("OfflinePanel")) Pointers::Click(*Widget("OfflinePanel/Bottom/Continue"));
        ASSERT_TRUE(EnterWorld(GetParam()));
        Engine::Run(5);
    }
};

TEST_P(AbsenceTest, IsPaidOnceAsShown) {
    const std::string amount = "OfflinePanel/Bottom/Top/Bg/Bottom/MoneyNode/MoneyBg/MoneyNum";
    Grow();
    ASSERT_TRUE(GetParam() == GameType::Normal || EnterWorld(GetParam()));
    Engine::Run(5);
    ComeBack(4 * 3600);  // only two hours are paid, so the seconds until the player arrives don't matter
    const std::string shown = Shown(amount);
    ASSERT_NE(shown, "") << "the income is offered";
    ComeBack(0);
    ASSERT_EQ(Shown(amount), shown) << "the income isn't lost if the game ends before the player takes it";
    const Wallet& wallet = Wallet::OfWorld(GetParam());
    const BigInteger before = wallet.Amount();
    Pointers::Click(*Widget("OfflinePanel/Bottom/Continue"));
    EXPECT_EQ(StringUtils::GetNumStr(wallet.Amount() - before), shown);
    ComeBack(0);
    EXPECT_FALSE(IsOpen("OfflinePanel")) << "the income is paid once";
}
INSTANTIATE_TEST_SUITE_P(All, AbsenceTest, testing::ValuesIn(EnumValues<GameType>()), [](const auto& info) { return std::string(EnumName(info.param)); });

// ---------------------------------------------------------------- pauses
// The window is minimised for ten hours, in another world or on the way home.
struct PauseTest : HarbourTest, testing::WithParamInterface<GameType> {
    static constexpr int Pause = 10 * 3600, Boost = 3600;
    // Takes the income of an absence, and returns what was offered.
    static std::string Collect() {
        const std::string shown = Shown("OfflinePanel/Bottom/Top/Bg/Bottom/MoneyNode/MoneyBg/MoneyNum");
        if (shown != "") Pointers::Click(*Widget("OfflinePanel/Bottom/Continue"));
        Engine::Run(1);
        return shown;
    }
};

TEST_P(PauseTest, KeepsBoostsAndPaysEachWorldOnce) {
    Grow();
    for (bool isOnTheWay : {false, true}) {
        SCOPED_TRACE(isOnTheWay ? "on the way home" : "in the world");
        ASSERT_TRUE(EnterWorld(GetParam()));
        Collect();
        for (BuffType type : {BuffType::Accel, BuffType::Double}) Player().AddBuff(BuffInfo::GetNew(type, Boost), false);
        const double begun = Clock::Now();
        if (isOnTheWay) {
            Player().ChangeChapter(GameType::Normal, -1);
            Engine::Run(0.5);
        }
        Engine::Pause();
        Engine::Resume(Pause);
        if (!isOnTheWay) {
            Engine::Run(2);
            EXPECT_NE(Collect(), "");
            Player().ChangeChapter(GameType::Normal, -1);
        }
        ASSERT_TRUE(WaitForWorld(GameType::Normal));
        Engine::Run(3);
        for (BuffType type : {BuffType::Accel, BuffType::Double}) EXPECT_NEAR(Player().GetBuffByType(type)->SecondsLeft(), Boost - (Clock::Now() - begun), 2) << EnumName(type);
        EXPECT_EQ(Collect(), StringUtils::GetNumStr(OfflineTimeCounter::Earned(GameType::Normal, 120)));
        if (!isOnTheWay) continue;
        ASSERT_TRUE(EnterWorld(GetParam()));
        EXPECT_NE(Collect(), "") << "the other world pays when the player returns there";
    }
}
INSTANTIATE_TEST_SUITE_P(All, PauseTest, testing::Values(GameType::Town, GameType::Aquarium, GameType::Christmas, GameType::LegoLand, GameType::NetFish),
                         [](const auto& info) { return std::string(EnumName(info.param)); });

// ---------------------------------------------------------------- purchases
// While the next world is loading, somebody else approves a payment, and another reward becomes due.
TEST_F(HarbourTest, HandsOverRewardsWhenThePlayerCanSeeThem) {
    DiamondCollectionModel::Inst().AddMachineReward(20);
    Write("store.json", R"({"outcome": "defer"})");
    ShopModel::Inst()->Buy(*ShopModel::Inst()->GetShopItemInfoByShopId("PiggyBankOpen"), "test");
    Engine::Run(2);
    const int gems = Player().GetGem(), saved = DiamondCollectionModel::Inst().CurrentDiamond();
    Player().ChangeChapter(GameType::Town, 1);
    Write("store.json", R"({"approve": true})");
    bool wasCovered = false;
    auto hasAll = [&] {
        if (IsOpen("SceneQuickChangePanel") && IsOpen("TownMainPanel") && !std::exchange(wasCovered, true)) ShopModel::HandOver({PropInfo::GetNew(int(ePropId::Gem), 5)});
        EXPECT_TRUE(!IsOpen("SceneQuickChangePanel") || Player().GetGem() == gems);
        return Player().GetGem() == gems + saved + 5;
    };
    RunUntil(hasAll, 30);
    EXPECT_TRUE(wasCovered);
}
