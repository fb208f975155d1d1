// A panel that stays open while an income, a price or the date changes must show the same as a newly opened one.
#include <regex>

#include "../../tools/player/GrownAquarium.h"
#include "../../tools/player/GrownChapter.h"
#include "../../tools/player/GrownPark.h"
#include "../../tools/player/GrownVillage.h"
#include "GameTest.h"
#include "core/TimeUtils.h"
#include "engine/data/EnumNames.h"
#include "events/christmas/ChristmasOrderManager.h"
#include "events/sailing/SailingAdventureEventsPanel.h"
#include "events/sailing/SailingAdventureSystem.h"
#include "events/town/TownBuildingCom.h"
#include "events/town/TownBuildingPanel.h"
#include "events/town/TownModel.h"
#include "missions/OrderManager.h"
#include "missions/OrderPanel.h"
#include "shop/ShopModel.h"
#include "shop/WorldOffers.h"
#include "ui/management/MachinePanel.h"

struct OpenPanelsTest : HarbourTest, testing::WithParamInterface<GameType> {
    using Texts = std::map<std::string, std::string>;  // path -> text

    struct World {
        const char *goods, *panels;  // goods: shop item that changes what the panels show
    };
    static const World& Its() {
        static const std::map<GameType, World> worlds{
            {GameType::Normal, {"VIPClub",
                                "AddBuffPanel ChapterGiftPanel DetailsPanel DiamondCollectionPanel ExitPanel LoginActivityPanel MachineFullPanel MachinePanel "
                                "ManagerPanel MapPanel MarketCashPanel MarketRoomPanel MarketSellPanel MarketWareHousePanel OrderPanel PopUpPackPanel RecipePanel "
                                "SailingAdventureEventsPanel SailingAdventurePanel ShipDetailPanel ShopPanel SubscriptionSignPanel TaskPanel VipNoAdPanel"}},
            {GameType::Town, {"BusinessPartner", "BattlePassPanel ManagerPanel ShopPanel TownBuildingsFullPanel TownBuildingPanel TownRevenueBuffPanel"}},
            {GameType::Aquarium, {"AquariumPass", "AquariumBuildingPanel AquariumTaskPanel BattlePassPanel ManagerPanel MonopolyPanel ShopPanel TownRevenueBuffPanel"}},
            {GameType::Christmas, {"VIPClub", "ChapterGiftPanel ChristmasBingoPanel MachinePanel ManagerPanel OrderPanel PopUpPackPanel RecipePanel ShopPanel"}},
            {GameType::LegoLand, {"LionToken",
                                  "AquariumTaskPanel BattlePassPanel LegoLandBuildingPanel LegoLandMonopolyPanel LegoLandTokenCollectionPanel ManagerPanel "
                                  "ShopPanel TownRevenueBuffPanel"}},
            {GameType::NetFish, {"VIPClub", "ManagerPanel NetFishCollectPanel NetFishUpgradePanel ShopPanel"}},
        };
        return worlds.at(GetParam());
    }
    static std::vector<std::string> Panels() {
        std::istringstream names(Its().panels);
        return {std::istream_iterator<std::string>(names), {}};
    }
    static void Grow() {
        constexpr int Level = 20;
        if (GetParam() == GameType::Normal) GrowChapter(Level, true);
        if (GetParam() == GameType::Christmas) GrowVillage(Level);
        if (GetParam() == GameType::Town) TownModel::Current().GetTownBuildingModel(1)->SetLevel(Level);
        if (GetParam() == GameType::Aquarium) GrowAquarium(Level);
        if (GetParam() == GameType::LegoLand) GrowPark(Level);
    }
    // All texts of the open panels, except remaining times.
    static Texts Read() {
        static const std::regex time(R"(\d+:\d\d)");
        Texts texts;
        for (const std::string& panel : Panels())
            if (CFramework::UIObject* open = Mgr::uiMgr()->Get(panel))
                for (Text* text : open->m_go()->GetAllInChildren<Text>())
                    if (!std::regex_search(text->GetText(), time)) texts[text->Object()->Path()] += text->GetText() + "|";
        return texts;
    }
    void Open() {
        static const std::map<std::string, std::function<void()>> special{
            {"MachinePanel", [] { MachinePanel::OpenPanel((GetParam() == GameType::Normal ? Player().GetMachineById(1) : Player().GetChristmasMachineModelById(1))->GetCameraTargetFinder()); }},
            {"OrderPanel", &OpenOrder},
            {"SailingAdventureEventsPanel", [] { OpenStop(3); }},  // a choice for coins
            {"TownBuildingPanel", [] { TownBuildingPanel::AddPanel(*Scenes::FindFirst<TownBuildingCom>()); }},
        };
        for (const std::string& panel : Panels()) {
            if (auto open = special.find(panel); open != special.end()) open->second();
            else game->OpenPanel(panel);
            EXPECT_TRUE(IsOpen(panel)) << panel;
        }
        Engine::Run(1);
    }
    static void OpenStop(int id) {
        SailingAdventureSystem::ShowSample();
        SailingEventModel& stop = *SailingEvent().GetSailingEventModel(id);
        SailingEvent().SetSailingPointUsed(stop.EventPoint());
        SailingAdventureEventsPanel::AddPanel(stop);
    }
    // Opens a finished order, because the panel replaces orders that nobody has accepted.
    static void OpenOrder() {
        OrderManagerBase& desk = GetParam() == GameType::Normal ? static_cast<OrderManagerBase&>(OrderManager::Ins()) : ChristmasOrderManager::Ins();
        if (desk.GetOrderState() != EOrderState::Complete) {
            desk.SetOrderState(EOrderState::GenerateOrder);
            desk.SetCurrentOrder(0);
            desk.SetOrderState(EOrderState::Complete);
        }
        OrderPanel::OpenPanel(desk);
    }
};

TEST_P(OpenPanelsTest, ShowTheSameAsNewOnes) {
    constexpr int Boost = 4;
    Write("store.json", R"({"outcome": "buy"})");
    auto begin = [] {
        if (GetParam() == GameType::Normal || GetParam() == GameType::Christmas)
            for (BuffType type : {BuffType::Accel, BuffType::Double}) Player().AddBuff(BuffInfo::GetNew(type, Boost), false);
        WorldOffers::SetLastRevenueADTime(GetParam(), TimeUtils::GetDateTime().AddSeconds(Boost));
    };
    struct {
        const char* name;
        std::function<void()> before, change;
    } const cases[] = {
        {"the end of a boost", begin, [] { Engine::Run(Boost); }},
        {"a purchase", [] {}, [] { ShopModel::Inst()->Buy(*ShopModel::Inst()->GetShopItemInfoByShopId(Its().goods), "test"); }},
        {"midnight", [] {}, [] { Clock::PushCalendar(86400); }},
    };
    ASSERT_TRUE(GetParam() == GameType::Normal || EnterWorld(GetParam()));
    Grow();
    Player().SetChristmasVoucher(1, false);  // ChristmasBingoPanel then opens with the board
    for (const auto& [name, before, change] : cases) {
        before();
        Open();
        change();
        Engine::Run(2);
        Texts kept = Read();
        Mgr::uiMgr()->CloseUntilMainPanel();
        Engine::Run(1);
        Open();
        Texts fresh = Read(), all = kept;
        all.insert(fresh.begin(), fresh.end());
        for (const auto& [path, text] : all) EXPECT_EQ(kept[path], fresh[path]) << path << " after " << name;
        Mgr::uiMgr()->CloseUntilMainPanel();
        Engine::Run(1);
    }
}
INSTANTIATE_TEST_SUITE_P(All, OpenPanelsTest, testing::ValuesIn(EnumValues<GameType>()), [](const auto& info) { return std::string(EnumName(info.param)); });
