#include "missions/MissionNavigation.h"

#include "engine/text/FillText.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "missions/MapPanel.h"
#include "missions/MissionModel.h"
#include "missions/MissionValues.h"
#include "missions/OrderManager.h"
#include "models/BuildOrder.h"
#include "models/BuildTime.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/ITutorials.h"
#include "models/interfaces/IWorldCamera.h"
#include "models/interfaces/IWorlds.h"
#include "shop/ShopPanel.h"
#include "ui/management/MachineBuildPanel.h"
#include "ui/management/MachinePanel.h"
#include "ui/management/MarketBuildPanel.h"
#include "ui/management/MarketCashPanel.h"
#include "ui/management/MarketRoomBuildPanel.h"
#include "ui/management/MarketRoomPanel.h"
#include "ui/management/MarketSellPanel.h"
#include "ui/management/ShipDetailPanel.h"
#include "ui/pieces/PromptPopPanel.h"

using Type = eMissionType;
using Child = eMissionChildType;

static bool IsUpgrade(const MissionModel& mission) { return mission.MissionType() == Type::UpGrade || mission.MissionType() == Type::UpGradeSecond; }
static OperationType Operation(const MissionModel& mission) { return mission.MissionType() == Type::UpGrade ? OperationType::InCome : OperationType::Speed; }
static bool HasPanel(std::string_view panel) { return CFramework::FindPanel(panel); }

// ---------------------------------------------------------------- checks
bool MissionNavigation::CanGOTO(const MissionModel& mission, bool isForce) {
    switch (mission.MissionChildType()) {
        case Child::Machine: {
            MachineModel* machine = Player().GetMachineById(mission.ExtParam());
            if (isForce || mission.MissionType() != Type::UnLock) return machine;
            return machine && std::visit([](auto* site) { return site->CanUnlock(); }, BuildOrder::First(machine));
        }
        case Child::Manager: return HasPanel("ManagerPanel") && Service<ITutorials>().HasFinishOrderTutorial();
        case Child::Order: return Service<ITutorials>().HasFinishOrderTutorial();
        case Child::Prop: {
            int chest = mission.ExtParam();
            return chest >= int(ePropId::FreeChest) && chest <= int(ePropId::EpicChest) && Service<ITutorials>().HasFinishShopTutorial();
        }
        case Child::GemCombine:
        case Child::ClaimGemReward: return HasPanel("MergeGemsPanel") && Service<ITutorials>().HasFinishVipAdTutorial();
        case Child::MarketUpgrade: return isForce || Player().GetMarketModel()->GetBuildProgress() == BuildProgress::Unlock;
        case Child::ClaimMarketReward: return Player().GetMarketModel()->GetMoneySelected() > 0;
        case Child::RestaurantUpgrade: return isForce || Player().GetRestaurantModel()->GetBuildProgress() == BuildProgress::Unlock;
        default: return true;
    }
}

// ---------------------------------------------------------------- navigation
static bool Open(std::string_view panel) {
    const CFramework::PanelClass* known = CFramework::FindPanel(panel);
    return known && Mgr::uiMgr()->Add(*known, true);
}

// Says why the panel of something else has opened.
static void SayWhatIsMissing(const std::string& name) { PromptPopPanel::ShowBelowDialog(FillText(Localized("WharfPanel_UnlockField"), name, "")); }

template <class Thing>
static bool GoToBuild(Thing& wanted) {
    BuildOrder::Site first = BuildOrder::First(&wanted);
    std::visit([](auto* site) { MachineBuildPanel::GoAndBuild(*site); }, first);
    if (first == BuildOrder::Site(&wanted)) return true;
    SayWhatIsMissing(std::visit([](auto* site) { return site->GetTittle(); }, first));
    return true;
}

// Opens the panel of the building site. Begins building first if that hasn't happened automatically yet.
static bool GoToSite(IBuildPanelModel& building) {
    if (building.GetBuildProgress() == BuildProgress::Lock) BeginBuilding(building);
    MarketBuildPanel::OpenMarket(building);
    return true;
}

static bool GoToMachine(const MissionModel& mission) {
    MachineModel* machine = Player().GetMachineById(mission.ExtParam());
    if (!machine) return false;
    if (!machine->IsUnlocked()) return GoToBuild(*machine);
    return IsUpgrade(mission) && machine->GetCameraTargetFinder() && MachinePanel::OpenPanel(machine->GetCameraTargetFinder(), {Operation(mission)});
}

static bool GoToWharf(const MissionModel& mission) {
    WharfModel* wharf = Player().GetWharfById(mission.ExtParam());
    if (!wharf) return false;
    if (!wharf->IsUnlock()) return GoToBuild(*wharf);
    if (!IsUpgrade(mission) || !wharf->GetCameraTargetFinder()) return false;
    ShipDetailPanel::OpenPanel(*wharf, {mission.MissionType() == Type::UpGrade ? ItemType::FishAmount : ItemType::Speed});
    return true;
}

static bool GoToMarket(const MissionModel& mission) {
    MarketModel& market = *Player().GetMarketModel();
    if (mission.MissionChildType() == Child::MarketComplete || market.GetBuildProgress() != BuildProgress::Unlock) return GoToSite(market);
    if (!MissionNavigation::CanGOTO(mission, true)) return false;
    if (mission.MissionChildType() == Child::MarketUpgrade) {
        MarketSellPanel::AddMarketSell(0, {mission.MissionType() == Type::UpGrade ? MarketUpgrade::Profit : MarketUpgrade::Capacity});
        return true;
    }
    if (GameObject* money = Service<IWorlds>().MarketMoneyObject()) Service<IWorldCamera>().GoTo(money->Position());
    MarketCashPanel::OpenPannel(market.GetMoneySelected(), Player().GetMarketCashCapacityByManager(), market.GetRewardMoney());
    return true;
}

// Opens the panel of the house, or the one that builds it. If the market isn't built yet, leads to the market instead.
static bool GoToHouse(const MissionModel& mission) {
    MarketRoomModel* house = Player().GetMarketModel()->GetMarketRoomModelById(mission.ExtParam());
    MarketModel& market = *Player().GetMarketModel();
    if (!house || !IsUpgrade(mission)) return false;
    if (market.GetBuildProgress() != BuildProgress::Unlock) {
        SayWhatIsMissing(market.GetTittleText());
        return GoToSite(market);
    }
    if (!house->GetTargetFinder()) return false;
    if (house->GetBuildProgress() == BuildProgress::Unlock)
        MarketRoomPanel::AddMarketRoom(*house->GetTargetFinder(), {mission.MissionType() == Type::UpGrade ? MarketRoomType::Count : MarketRoomType::Time});
    else
        MarketRoomBuildPanel::OpenPanel(*house);
    return true;
}

static bool GoToKitchen(const MissionModel& mission) {
    RestaurantModel& restaurant = *Player().GetRestaurantModel();
    if (restaurant.GetBuildProgress() != BuildProgress::Unlock) return GoToSite(restaurant);
    CookingBenchModel* bench = restaurant.GetBenchModel(BenchOf(mission));
    if (!bench || !bench->GetCameraTargetFinder()) return false;
    return MachinePanel::OpenPanel(bench->GetCameraTargetFinder(), {Operation(mission)});
}

bool MissionNavigation::Go(const MissionModel& mission) {
    switch (mission.MissionChildType()) {
        case Child::Machine: return GoToMachine(mission);
        case Child::Wharf: return GoToWharf(mission);
        case Child::Manager: return Open("ManagerPanel");
        case Child::Order:
            if (!CanGOTO(mission, true)) return false;
            OrderManager::Ins().OpenPanel();
            return true;
        case Child::Prop: {
            static constexpr const char* chests[] = {"FreeChest", "RareChest", "EpicChest"};
            if (!CanGOTO(mission, true)) return false;
            std::string chest = chests[mission.ExtParam() - int(ePropId::FreeChest)];
            ShopPanel::OpenUI(chest, "TaskPanel" + chest);
            return true;
        }
        case Child::Map:
            if (!Player().GetNextNormalChapter()) return false;
            MapPanel::OpenMap(Player().GetNextNormalChapter()->GetOrder() + 1);
            return true;
        case Child::GemCombine:
        case Child::ClaimGemReward: return Open("MergeGemsPanel");
        case Child::Room: return GoToHouse(mission);
        case Child::MarketUpgrade:
        case Child::MarketComplete:
        case Child::ClaimMarketReward: return GoToMarket(mission);
        case Child::RestaurantUpgrade: return GoToKitchen(mission);
        default: return false;
    }
}
